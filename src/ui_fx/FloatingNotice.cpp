#include "ui_fx/FloatingNotice.h"

#include <algorithm>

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
    // A text that stays in its place is there to be read, so it fades only at the end.
    const float fadeSeconds = riseHeight == 0 ? std::min(0.3f, seconds) : seconds * 0.4f;
    Animate(node()).FadeAllTo(0).Delay(seconds - fadeSeconds).Over(fadeSeconds).Then([this] {
        node().Remove();
    });
}
