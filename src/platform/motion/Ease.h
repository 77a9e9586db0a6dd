// How a tween gets from its start to its end. The default everywhere is OutQuad.
#pragma once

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
};

float EaseAt(Ease ease, float part);  // part 0 to 1; back and elastic ones swing beyond
