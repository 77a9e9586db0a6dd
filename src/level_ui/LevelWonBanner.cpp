#include "level_ui/LevelWonBanner.h"

#include "platform/draw/Particles.h"
#include "platform/motion/Tween.h"

REGISTER_COMPONENT(LevelWonBanner);

void LevelWonBanner::OnEnable() {
    node().scale = {0.4f, 0.4f};
    Animate(node()).ScaleTo(1).Over(0.5f).Ease(Ease::OutBack).RealTime();
    for (float offsetX : {-420.0f, -140.0f, 140.0f, 420.0f}) {
        const Vec2 position = node().CanvasPosition() + Vec2{offsetX, 0};
        Burst("confetti", *node().Parent(), position).node().scale = {1.8f, 1.8f};
    }
}
