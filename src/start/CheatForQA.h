// Cheats for testers, as panels of the debug window (platform/debug/DebugWindow.h).
#pragma once

void AddDebugPanels();
