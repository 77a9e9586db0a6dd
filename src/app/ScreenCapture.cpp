#include "app/ScreenCapture.h"

#include <utility>

#include "platform/device/Window.h"
#include "platform/scene/Stage.h"

void ScreenCapture::CaptureScreen(std::function<void(const Pixels&)> callback) {
    // At the end of the step, all layouts and animations are up to date.
    TheStage().AtStepEnd([callback = std::move(callback)] {
        if (callback) callback(TheWindow().CaptureFrame());
    });
}
