#include "ui_fx/Fading.h"

#include "platform/motion/Tween.h"
#include "platform/widgets/Image.h"
#include "ui_fx/RegisterKinds.h"

namespace {
// {name in scene files, from, to, seconds, isFill}
constexpr FadeKind kinds[]{
    {"FadeDown", 1, 0, 1.2f},
    {"FadeImage", 0.5f, 1, 0.7f},
    {"CircleEffect", 0, 1, 1, true},
};
[[maybe_unused]] const bool registered = RegisterKinds<Fading, kinds>();
}

void Fading::OnEnable() {
    StopTweens(node(), "fading");
    Tween tween = Animate(node());
    if (Image* image = Get<Image>(); kind.isFill && image) {
        image->amount = kind.from;
        tween.FillTo(kind.to);
    } else {
        node().colour.a = kind.from;
        tween.FadeTo(kind.to);
    }
    tween.Over(kind.seconds).Named("fading");
}
