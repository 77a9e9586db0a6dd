// Cheats for testers, as tabs of the debug window (platform/debug/DebugWindow.h).
#pragma once

void AddDebugTabs();
