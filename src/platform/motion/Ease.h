// Easing curves for tweens and keyframes.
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
    Spring, Hold,  // Spring oscillates around the end value; Hold keeps the start value and jumps at the end
};
// clang-format on

float EaseAt(Ease ease, float t);  // t and result from 0 to 1, but Back, Elastic and Spring overshoot
// Animation clips and effects.json use these names: "linear", "in" (InQuad), "out" (OutQuad), "soft" (InOutSine),
// "in-back", "out-back", "spring" and "hold". Throws an exception for any other name.
Ease EaseNamed(std::string_view name);
