// Screenshots for developers. If the environment variable SCREENSHOT_DIR names a folder, tests save numbered
// pictures there. WINDOW_SIZE=1600x720 sets the size of the window.
#pragma once
#include <string>

void SaveScreenshot(const std::string& name);
