#include "app/ScreenCapture.h"

#include "platform/device/Window.h"
#include "platform/scene/Stage.h"

void ScreenCapture::CaptureScreen(std::function<void(const Pixels&)> finish) {
    TheStage().AtStepEnd([finish = std::move(finish)] {
        if (finish) finish(TheWindow().CaptureFrame());
    });
}
