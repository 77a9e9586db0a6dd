// What testers may do to the running game: sheets of the testers' window, see platform/tester/Tester.h.
#pragma once

void AddTesterSheets();
