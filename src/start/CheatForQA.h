// Cheats for testers, as panels of their window: see platform/tester/Tester.h.
#pragma once

void AddTesterSheets();
