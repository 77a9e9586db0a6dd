#include "app/ScreenCapture.h"

#include "platform/device/Window.h"
#include "platform/scene/Stage.h"

void ScreenCapture::CaptureScreen(std::function<void(const Pixels&)> callback) {
    TheStage().AtStepEnd([callback = std::move(callback)] {
        if (callback) callback(TheWindow().CaptureFrame());
    });
}
