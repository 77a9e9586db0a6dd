// Cheats for testers, as panels of their window: see platform/debug/DebugWindow.h.
#pragma once

void AddDebugPanels();
