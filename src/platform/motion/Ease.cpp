#include "platform/motion/Ease.h"

#include <numbers>

namespace {
using std::numbers::pi_v;

float In(int family, float t) {
    constexpr float Back = 1.70158f;
    switch (family) {
        case 0: return t * t;
        case 1: return t * t * t;
        case 2: return t * t * t * t;
        case 3: return t <= 0 ? 0 : std::pow(2.0f, 10 * (t - 1));
        case 4: return 1 - std::sqrt(std::max(0.0f, 1 - t * t));
        case 5: return 1 - std::cos(t * pi_v<float> / 2);
        case 6: return t * t * ((Back + 1) * t - Back);
        default:
            return t <= 0 || t >= 1
                       ? t
                       : -std::pow(2.0f, 10 * (t - 1)) * std::sin((t - 1.075f) * 2 * pi_v<float> / 0.3f);
    }
}
}

float EaseAt(Ease ease, float t) {
    if (ease == Ease::Linear) return t;
    int index = static_cast<int>(ease) - 1, family = index / 3;
    switch (index % 3) {
        case 0: return In(family, t);
        case 1: return 1 - In(family, 1 - t);
        default: return t < 0.5f ? In(family, 2 * t) / 2 : 1 - In(family, 2 - 2 * t) / 2;
    }
}
