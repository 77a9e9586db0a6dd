// The easing curve of a tween. The default everywhere is OutQuad.
#pragma once
#include <string_view>

// clang-format off
enum class Ease {
    Linear,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart,
    InExpo, OutExpo, InOutExpo,
    InCirc, OutCirc, InOutCirc,
    InSine, OutSine, InOutSine,
    InBack, OutBack, InOutBack,
    InElastic, OutElastic, InOutElastic,
    Spring, Hold,  // Spring oscillates around its end; Hold jumps there at the end
};
// clang-format on

float EaseAt(Ease ease, float fraction);  // fraction: 0 to 1; back and elastic curves overshoot
Ease EaseNamed(std::string_view word);    // the names in clips and effects: "soft", "out-back" ...
