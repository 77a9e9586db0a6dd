#include "app/ScreenCapture.h"

#include "platform/device/Window.h"
#include "support/EmptyStage.h"

struct ScreenCaptureTest : EmptyStage {};

TEST_F(ScreenCaptureTest, EveryRequestInAStepGetsAPicture) {
    TheWindow().Open(1280, 720);
    int width = 0, calls = 0;
    for (int i = 0; i < 2; ++i)
        ScreenCapture::CaptureScreen([&](const Pixels& picture) { width = picture.width, ++calls; });
    EXPECT_EQ(calls, 0) << "pictures should be taken at the end of the step";
    Advance(0.02);
    EXPECT_EQ(calls, 2);
    EXPECT_GT(width, 0);
}
