/*
 * Checks that two screenshots requested in the same step are both delivered, not at once but when
 * the step ends, and that the picture has a width.
 */
#include <gtest/gtest.h>

#include "app/ScreenCapture.h"
#include "platform/device/Window.h"
#include "support/EmptyStage.h"

struct ScreenCaptureTest : EmptyStage {};

TEST_F(ScreenCaptureTest, TwoScreenshotsInOneStepBothArrive) {
    TheWindow().Open(1280, 720);
    int width = 0, callbackCount = 0;
    for (int i = 0; i < 2; ++i)
        ScreenCapture::CaptureScreen([&](const Pixels& screenshot) {
            width = screenshot.width;
            ++callbackCount;
        });
    EXPECT_EQ(callbackCount, 0) << "screenshots should be taken at the end of the step";
    Advance(0.02);  // one step
    EXPECT_EQ(callbackCount, 2);
    EXPECT_GT(width, 0);
}
