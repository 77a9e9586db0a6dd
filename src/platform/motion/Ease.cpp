#include "platform/motion/Ease.h"

#include <cmath>
#include <map>
#include <numbers>
#include <stdexcept>
#include <string>

namespace {
using std::numbers::pi_v;

// The "in" curve of each family. EaseAt derives the "out" and "in-out" curves from these.
float EaseIn(Ease inEase, float t) {
    constexpr float Overshoot = 1.70158f;  // makes Back overshoot by 10 %
    constexpr float Period = 0.3f;         // of Elastic
    switch (inEase) {
        case Ease::InQuad: return t * t;
        case Ease::InCubic: return t * t * t;
        case Ease::InQuart: return t * t * t * t;
        case Ease::InExpo: return std::exp2(10 * (t - 1));
        case Ease::InCirc: return 1 - std::sqrt(1 - t * t);
        case Ease::InSine: return 1 - std::cos(t * pi_v<float> / 2);
        case Ease::InBack: return t * t * ((Overshoot + 1) * t - Overshoot);
        default:  // InElastic; 1.075 is 1 + Period / 4, so that the curve ends at 1
            return -std::exp2(10 * (t - 1)) * std::sin((t - 1.075f) * 2 * pi_v<float> / Period);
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
    // After Linear, the enum lists three curves per family: in, out and in-out.
    const int variant = (static_cast<int>(ease) - static_cast<int>(Ease::InQuad)) % 3;
    const Ease inEase = static_cast<Ease>(static_cast<int>(ease) - variant);
    switch (variant) {
        case 0: return EaseIn(inEase, t);
        case 1: return 1 - EaseIn(inEase, 1 - t);
        default: return t < 0.5f ? EaseIn(inEase, 2 * t) / 2 : 1 - EaseIn(inEase, 2 - 2 * t) / 2;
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
