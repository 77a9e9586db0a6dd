#include "ui_fx/ScreenFill.h"

#include <algorithm>
#include <utility>

#include "platform/device/Device.h"
#include "platform/scene/FieldList.h"

REGISTER_COMPONENT(ScreenFill);

void ScreenFill::OnUpdate() {
    constexpr float UsualHeight = 720;  // in canvas units; narrow screens are taller
    float scale = std::max(1.0f, TheDevice().safeArea.size.y / UsualHeight);
    if (scale == appliedScale) return;
    float heightFactor = scale / std::exchange(appliedScale, scale);
    float widthFactor = isFrame ? 1 : heightFactor;  // a frame around the screen is only stretched vertically
    for (Vec2* value : {&node().position, &node().scale}) {
        value->x *= widthFactor;
        value->y *= heightFactor;
    }
}

void ScreenFill::Fields(FieldList& f) { f("isFrame", isFrame); }
