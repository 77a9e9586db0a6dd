#include "ui_fx/FillsScreen.h"

#include "platform/device/Device.h"

REGISTER_COMPONENT(FillsScreen);

void FillsScreen::OnUpdate() {
    float grows = std::max(1.0f, TheDevice().safeArea.size.y / 720);
    if (grows == grown) return;
    float more = grows / std::exchange(grown, grows);
    node().at = node().at * more;
    node().scale = node().scale * more;
}
