/*
 * Keeps both badges hidden until Show(), then lets the chosen ones grow in their own places, one
 * after the other.
 */
#include "level_ui/ChosenHelpers.h"

#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "state/GameSetting.h"

REGISTER_COMPONENT(ChosenHelpers);

void ChosenHelpers::OnCreate() {
    for (Node* badge : {objX2Coin.Get(), objNoFire.Get()})
        if (badge) badge->SetActive(false);
}

void ChosenHelpers::Show() { Run(Appear()); }

Task ChosenHelpers::Appear() {
    for (auto [badge, chosen] : {std::pair{objX2Coin, GameSetting.isNoPrice}, {objNoFire, GameSetting.isNofire}}) {
        if (!badge || !chosen) continue;
        // Only x is kept and used for the final size, so a badge needs equal x and y scales.
        float size = badge->scale.x;
        badge->SetActive(true);
        badge->scale = {};
        Animate(*badge).ScaleTo(size).Over(0.4f).Ease(Ease::OutBack);
        co_await Seconds(0.5f);
    }
}

void ChosenHelpers::Fields(FieldList& f) {
    f("objX2Coin", objX2Coin);
    f("objNoFire", objNoFire);
}
