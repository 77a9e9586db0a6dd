#include "platform/motion/Ease.h"

#include <numbers>

namespace {
using std::numbers::pi_v;

// The "in" curve of each family. The families are numbered from 0 in the order of the enum. EaseAt derives the "out"
// and "in-out" curves from it.
float EaseIn(int family, float t) {
    constexpr float Overshoot = 1.70158f;  // makes Back overshoot by 10 %
    switch (family) {
        case 0: return t * t;                                      // Quad
        case 1: return t * t * t;                                  // Cubic
        case 2: return t * t * t * t;                              // Quart
        case 3: return std::exp2(10 * (t - 1));                    // Expo
        case 4: return 1 - std::sqrt(1 - t * t);                   // Circ
        case 5: return 1 - std::cos(t * pi_v<float> / 2);          // Sine
        case 6: return t * t * ((Overshoot + 1) * t - Overshoot);  // Back
        default:                                                   // Elastic, with a period of 0.3
            return -std::exp2(10 * (t - 1)) * std::sin((t - 1.075f) * 2 * pi_v<float> / 0.3f);
    }
}
}

float EaseAt(Ease ease, float t) {
    if (t <= 0) return 0;
    if (t >= 1) return 1;
    if (ease == Ease::OutQuad) return t * (2 - t);  // a shortcut, because this is by far the most common ease
    if (ease == Ease::Linear) return t;
    if (ease == Ease::Spring) return 1 - std::cos(3.5f * pi_v<float> * t) * (1 - t) * (1 - t);
    if (ease == Ease::Hold) return 0;
    int index = static_cast<int>(ease) - 1, family = index / 3;  // three curves per family, after Linear
    switch (index % 3) {
        case 0: return EaseIn(family, t);
        case 1: return 1 - EaseIn(family, 1 - t);
        default: return t < 0.5f ? EaseIn(family, 2 * t) / 2 : 1 - EaseIn(family, 2 - 2 * t) / 2;
    }
}

Ease EaseNamed(std::string_view name) {
    static const std::map<std::string_view, Ease> easesByName{
        {"soft", Ease::InOutSine}, {"linear", Ease::Linear},  {"in", Ease::InQuad},
        {"out", Ease::OutQuad},    {"in-back", Ease::InBack}, {"out-back", Ease::OutBack},
        {"spring", Ease::Spring},  {"hold", Ease::Hold}};
    auto found = easesByName.find(name);
    return found == easesByName.end() ? throw std::runtime_error("there is no ease " + std::string(name))
                                      : found->second;
}
