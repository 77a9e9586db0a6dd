/*
 * Scales a node, and its position with it, by the height of the safe area relative to 720, but
 * never below its original size.
 */
#include "ui_fx/FillsScreen.h"

#include "platform/device/Device.h"
#include "platform/scene/FieldList.h"

REGISTER_COMPONENT(FillsScreen);

void FillsScreen::OnUpdate() {
    float grows = std::max(1.0f, TheDevice().safeArea.size.y / 720);
    if (grows == grown) return;
    // Only the change is applied: from a height of 900 to 1080, the factor is 1.5 / 1.25 = 1.2.
    float higher = grows / std::exchange(grown, grows), wider = isFrame ? 1 : higher;
    for (Vec2* changed : {&node().at, &node().scale}) changed->x *= wider, changed->y *= higher;
}

void FillsScreen::Fields(FieldList& f) { f("isFrame", isFrame); }
