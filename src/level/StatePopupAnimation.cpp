/*
 * Four steps of 0.1 seconds alternate between wide and tall, ending evenly at 1.15 both ways.
 */
#include "level/StatePopupAnimation.h"

#include "ui_fx/ScaleAnimation.h"

void BubbleEffect(Node& bubble, Vec2 restScale) {
    static constexpr ScaleStep wobbles[]{
        {{1.2f, 1.05f}, 0.1f}, {{1.15f, 1.25f}, 0.1f}, {{1.2f, 1.05f}, 0.1f}, {{1.15f, 1.15f}, 0.1f}};
    PlayScaleAnimation(bubble, restScale, {wobbles, Ease::Linear, Clock::Game});
}
