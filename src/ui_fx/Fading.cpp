/*
 * Sets a picture to the starting value of its kind each time it is enabled, then animates it to
 * the final value, either through its opacity or through the filled part of its image.
 */
#include "ui_fx/Fading.h"

#include "platform/motion/Tween.h"
#include "platform/widgets/Image.h"
#include "ui_fx/RegisterKinds.h"

namespace {
constexpr FadeKind kinds[]{
    {.name = "FadeDown", .from = 1, .to = 0, .seconds = 1.2f},
    {.name = "FadeImage", .from = 0.5f, .to = 1, .seconds = 0.7f},
    {.name = "CircleEffect", .from = 0, .to = 1, .seconds = 1, .usesFillAmount = true},  // uncovers the picture
};
[[maybe_unused]] const bool registered = RegisterKinds<Fading, kinds>();
}

void Fading::OnEnable() {
    // If the node is enabled again midway, the old tween must not compete with the new one.
    StopTweens(node(), "fading");
    Tween tween = Animate(node());
    // On a node without an Image, CircleEffect changes the opacity instead.
    if (Image* image = Get<Image>(); kind.usesFillAmount && image) {
        image->fillAmount = kind.from;
        tween.FillTo(kind.to);
    } else {
        node().colour.a = kind.from;
        tween.FadeTo(kind.to);
    }
    tween.Over(kind.seconds).Named("fading");
}
