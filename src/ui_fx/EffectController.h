// Particle effects on top of the whole screen: at one position, or moving along a path and leaving a trail. Any
// number of them can run at once; all end with the scene. Nothing calls MoveEffect at present.
#pragma once
#include <functional>
#include <string_view>

#include "platform/base/Vec2.h"

// Other names for some of the effects in content/art/motion/effects.json.
namespace EffectName {
inline constexpr std::string_view EffectDefaul = "stars", EffectStar = "stars", EffectPoint = "ring",
                                  EffectHeart = "hearts", EffectNotes = "notes", EffectCollectCoin = "glint",
                                  EffectPoinLight = "glow", EffectKey = "trail", EffectSmoke = "poof",
                                  EffectLightYellow = "glow", EffectBufterFly = "butterflies",
                                  EffectDiamon = "gems", EffectDolar = "coins";
}

struct EffectPath {
    std::string_view effect;
    Vec2 from, to;          // on the canvas
    float moveSeconds = 1;  // game time
    float timeWait = 0;     // seconds until the effect appears
    float height = 0;       // of each jump; 0: moves in a straight line
    int jumps = 1;
};

namespace EffectController {
// Plays an effect once at a position on the canvas, in real time.
void RunEffectTransForm(Vec2 position, std::string_view effect);
// Moves a continuous effect along a path, in game time.
void MoveEffect(const EffectPath& path, std::function<void()> onArrival = {});
}
