#include "level_ui/LevelWonBanner.h"

#include "platform/draw/Particles.h"
#include "platform/motion/Tween.h"
#include "platform/scene/Stage.h"

REGISTER_COMPONENT(LevelWonBanner);

void LevelWonBanner::OnEnable() {
    // Nothing of this can be used any more, and the ribbon would cover half of it.
    for (const char* name : {"cupcake", "boosters", "boosters-chosen"})
        if (Node* buttons = TheStage().Find(name)) buttons->SetActive(false);
    node().scale = {0.4f, 0.4f};
    Animate(node()).ScaleTo(1).Over(0.5f).Ease(Ease::OutBack).RealTime();
    for (float offsetX : {-420.0f, -140.0f, 140.0f, 420.0f}) {
        const Vec2 position = node().CanvasPosition() + Vec2{offsetX, 0};
        Burst("confetti", *node().Parent(), position).node().scale = {1.8f, 1.8f};
    }
}
