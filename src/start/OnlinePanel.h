// The testers' panel for everything online: the saved game on the server, the live server, teams.
#pragma once

void DrawOnlinePanel();
