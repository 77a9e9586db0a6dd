// Takes a picture of the screen as the player sees it at the end of this step, to share or to keep.
#pragma once
#include <functional>

#include "platform/device/PictureFile.h"

namespace ScreenCapture {
void CaptureScreen(std::function<void(const Pixels&)> finish);
}
