#include "ui_fx/FloatingNotice.h"

#include "platform/device/Device.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"

REGISTER_COMPONENT(FloatingNotice);

void FloatingNotice::Fields(FieldList& f) {
    f("height", riseHeight);
    f("seconds", seconds);
}

// Keeps the notice away from the upper edge of the screen. This happens in OnStart because the code that creates the
// node sets the position after OnCreate and OnEnable.
void FloatingNotice::OnStart() {
    constexpr float MinDistanceToEdge = 60;
    const float maxY = TheDevice().canvasSize.y / 2 - MinDistanceToEdge;
    Vec2 position = node().CanvasPosition();
    if (position.y > maxY) node().SetCanvasPosition({position.x, maxY});
    Animate(node()).MoveBy({0, riseHeight}).Over(seconds);
    Animate(node()).FadeAllTo(0).Delay(seconds * 0.6f).Over(seconds * 0.4f).Then([this] { node().Remove(); });
}
