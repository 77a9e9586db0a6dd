/*
 * Hides both badges at creation; Show() later starts a task that brings in those whose booster is
 * chosen. A badge that is absent or not chosen is skipped without a delay.
 */
#include "level_ui/ChosenBoosterBadges.h"

#include <utility>

#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "state/GameSetting.h"
#include "ui_fx/ScaleAnimation.h"

REGISTER_COMPONENT(ChosenBoosterBadges);

void ChosenBoosterBadges::OnCreate() {
    for (Node* badge : {objX2Coin.Get(), objNoFire.Get()})
        if (badge) badge->SetActive(false);
}

void ChosenBoosterBadges::Show() { Run(FlyToBar()); }

// Each badge pops up in the middle of the screen, where the goal was shown, and flies to the bar.
Task ChosenBoosterBadges::FlyToBar() {
    for (auto& [badge, chosen] :
         {std::pair{objX2Coin, GameSetting.DoubleCoins()}, {objNoFire, GameSetting.isNofire}}) {
        if (!badge || !chosen) continue;
        // Read before the badge is moved and shrunk, since the flight must end at these values. A
        // badge of scale 1 grows from 0 to 2.5 and lands at 1.
        const Vec2 position = badge->position, scale = badge->scale;
        badge->SetActive(true);
        badge->SetCanvasPosition({0, 0});
        badge->scale = {0, 0};
        Tween flight = Animate(*badge).ScaleTo(scale * 2.5f).Over(0.4f).Ease(Ease::OutBack);
        flight.Next().MoveTo(position).ScaleTo(scale).Over(0.6f).Ease(Ease::InQuad).Then([badge] {
            Pulse(*badge);
        });
        // Shorter than the whole flight of 0.4 + 0.6 s, so the second badge pops up while the
        // first is still on its way.
        co_await Seconds(0.5f);
    }
}

void ChosenBoosterBadges::Fields(FieldList& f) {
    f("objX2Coin", objX2Coin);
    f("objNoFire", objNoFire);
}
