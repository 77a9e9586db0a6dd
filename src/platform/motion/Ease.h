// How a tween gets from its start to its end. The default everywhere is OutQuad.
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
    Spring, Hold,  // swings out around its end; jumps to it at last
};
// clang-format on

float EaseAt(Ease ease, float part);    // part 0 to 1; back and elastic ones swing beyond
Ease EaseNamed(std::string_view word);  // as clips and effects write them: "soft", "out-back" ...
