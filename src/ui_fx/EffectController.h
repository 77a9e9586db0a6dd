// Sparkles over the whole screen by what they are for: at a place, or carried along a way and leaving a trail. Each request
// has its own, however many there are; all end with the scene.
#pragma once
#include <functional>
#include <string_view>

#include "platform/base/Vec2.h"

// Effects of content/art/motion/effects.json.
namespace EffectName {
inline constexpr std::string_view EffectDefaul = "stars", EffectStar = "stars", EffectPoint = "ring",
                                  EffectHeart = "hearts", EffectNotes = "notes", EffectCollectCoin = "glint",
                                  EffectPoinLight = "glow", EffectKey = "trail", EffectSmoke = "poof",
                                  EffectLightYellow = "glow", EffectBufterFly = "butterflies",
                                  EffectDiamon = "gems", EffectDolar = "coins";
}

struct EffectWay {
    std::string_view effect;
    Vec2 from, to;       // on the canvas
    float seconds = 1;   // game time
    float timeWait = 0;  // before it shows
    float height = 0;    // of its jumps over the straight way
    int jumps = 1;
};

namespace EffectController {
void RunEffectTransForm(Vec2 place, std::string_view effect);
void MoveEffect(const EffectWay& way, std::function<void()> arrived = {});
}
