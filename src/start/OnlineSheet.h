// The testers' sheet for all that goes over the web: the saved game on the server, the live server, teams.
#pragma once

void DrawOnlineSheet();
