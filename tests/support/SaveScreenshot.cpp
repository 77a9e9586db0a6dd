/*
 * Numbers the pictures across all tests of one process, and opens the window when the first
 * picture needs it.
 */
#include "support/SaveScreenshot.h"

#include <cstdio>
#include <cstdlib>

#include "platform/device/Window.h"

void SaveScreenshot(const std::string& name) {
    const char* folder = std::getenv("SCREENSHOT_DIR");
    if (!folder) return;
    static int count = 0;
    int width = 1280, height = 720;
    if (const char* size = std::getenv("WINDOW_SIZE")) std::sscanf(size, "%dx%d", &width, &height);
    if (!TheWindow().IsOpen()) TheWindow().Open(width, height);  // most tests run without a window
    // Room for any int: a sign, ten digits and the terminating null.
    char number[12];
    std::snprintf(number, sizeof number, "%03d", ++count);
    TakeScreenshot(std::string(folder) + "/" + number + "-" + name + ".png");
}
