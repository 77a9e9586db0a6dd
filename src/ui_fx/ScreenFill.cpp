/*
 * Multiplies the node's position and scale by the ratio of the wanted enlargement to the one
 * already applied, so repeated updates don't add up.
 */
#include "ui_fx/ScreenFill.h"

#include <algorithm>
#include <utility>

#include "platform/device/Device.h"
#include "platform/scene/FieldList.h"

REGISTER_COMPONENT(ScreenFill);

void ScreenFill::OnUpdate() {
    const Vec2 screen = TheDevice().safeArea.size;
    const float scaleY = std::max(1.0f, screen.y / 720);  // narrow screens are taller than the usual 720 units
    const Vec2 scale{isFrame ? screen.x / 1280 : scaleY, scaleY};
    if (scale == appliedScale) return;
    const Vec2 lastScale = std::exchange(appliedScale, scale);
    // A screen 900 units high gives 1.25; back at 720, the factor is 0.8, which undoes it.
    const Vec2 factor{scale.x / lastScale.x, scale.y / lastScale.y};
    node().position = node().position * factor;
    node().scale = node().scale * factor;
}

void ScreenFill::Fields(FieldList& f) { f("isFrame", isFrame); }
