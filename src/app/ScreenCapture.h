// Takes a screenshot at the end of the current simulation step. Meant for pictures that the player shares or saves;
// only tests use it at present.
#pragma once
#include <functional>

#include "platform/device/PictureFile.h"

namespace ScreenCapture {
void CaptureScreen(std::function<void(const Pixels&)> callback);
}
