// The tab of the debug window for online features: the saved game on the server, the live server, teams.
#pragma once

void DrawOnlineTab();
