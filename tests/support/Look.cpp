/*
 * Does nothing unless LOOK is set; otherwise numbers pictures across the whole process, so the
 * third, if called "map", becomes 003-map.png.
 */
#include "support/Look.h"

#include <cstdio>
#include <cstdlib>

#include "platform/device/Window.h"

void Look(const std::string& called) {
    const char* folder = std::getenv("LOOK");
    if (!folder) return;
    static int count = 0;
    if (!TheWindow().IsOpen()) TheWindow().Open(1280, 720);
    char number[12];
    std::snprintf(number, sizeof number, "%03d", ++count);
    Screenshot(std::string(folder) + "/" + number + "-" + called + ".png");
}
