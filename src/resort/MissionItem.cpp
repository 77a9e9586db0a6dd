#include "resort/MissionItem.h"

#include <string>

#include "app/AudioManage.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/widgets/Layout.h"
#include "popups/Parts.h"
#include "resort/MissionControl.h"
#include "state/LevelProgress.h"
#include "ui_fx/EffectController.h"
#include "ui_fx/FlyingRewards.h"

REGISTER_COMPONENT(MissionItem);

namespace {
constexpr float FlightSeconds = 0.9f;     // of the card that flies to this row
constexpr float PriceRiseSeconds = 0.4f;  // how long the price moves up, before the row shrinks
constexpr float ShrinkSeconds = 0.4f;
}

void MissionItem::Fill(const ResortPiece& piece) {
    id = piece.id;
    pearl = piece.cards;  // the price of the job, in cards that the player wins in levels
    node().name = "mission-" + std::to_string(id);
    ShowPicture(*this, "picture", piece.icon);
    SetTextKey(*this, "text", piece.jobTextKey);
    SetText(*this, "cards-needed", pearl);
    // A free job can be done even if a damaged saved game contains a negative number of cards.
    bool canPay = LevelProgress::CardCount() >= pearl || pearl == 0;
    ShowPart(*this, "do", canPay);
    ShowPart(*this, "later", !canPay);
}

// Both buttons, "do" and "later", call this. Without enough cards, a popup tells the player where to get more.
void MissionItem::OnClick() {
    if (auto* list = node().GetInParents<MissionControl>()) list->CompleteJob(*this);
}

float MissionItem::PlayPayment(Vec2 cardsPosition) {
    Run(ShowPayment(cardsPosition));
    return PriceRiseSeconds + ShrinkSeconds + (pearl > 0 ? FlightSeconds : 0);
}

void MissionItem::FlyCard(Vec2 cardsPosition) {
    Vec2 slot = Part(*this, "fly-card").CanvasPosition();
    Node& card = SpawnFlyingPicture("map1/parts/fly-card", cardsPosition);
    Animate(card).ScaleTo(1.4f).Over(FlightSeconds / 2).Next().ScaleTo(1).Over(FlightSeconds / 2).RealTime();
    Animate(card).MoveToCanvas(slot).TurnBy(-360).Over(FlightSeconds).Ease(Ease::InOutQuad).RealTime().Then([&card, slot] {
        EffectController::RunEffectTransForm(slot, EffectName::EffectPoint);
        card.Remove();
    });
}

Task MissionItem::ShowPayment(Vec2 cardsPosition) {
    if (pearl > 0) {
        FlyCard(cardsPosition);
        co_await RealSeconds(FlightSeconds);
    }
    AudioManage::PlayOrderFinishSound();
    ShrinkAway(Part(*this, "do"));
    if (pearl > 0) {
        SetText(*this, "cards-needed", -pearl);  // "-3": the player has paid 3 cards
        Animate(Part(*this, "cards-needed")).MoveBy({0, 50}).Over(PriceRiseSeconds).Ease(Ease::InBack).RealTime();
    }
    co_await RealSeconds(PriceRiseSeconds);
    node().Parent()->Get<Layout>()->SetEnabled(false);  // keeps the other rows in place until the list closes
    Animate(node()).ScaleTo(0.5f).FadeAllTo(0).Over(ShrinkSeconds).Ease(Ease::InBack).RealTime();
}

void MissionItem::Fields(FieldList& f) { f.Action("OnClick", &MissionItem::OnClick); }
