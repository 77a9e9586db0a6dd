// Takes a screenshot at the end of the current simulation step, for pictures that the player shares or saves.
#pragma once
#include <functional>

#include "platform/device/PictureFile.h"

namespace ScreenCapture {
void CaptureScreen(std::function<void(const Pixels&)> callback);
}
