#include "level/StatusObject.h"

#include <algorithm>

#include "app/AudioManage.h"
#include "chef/CharacterObject.h"
#include "kitchen/DishView.h"
#include "level/CustomerObject.h"
#include "level/GuestPlace.h"
#include "level/HeartTimeLest.h"
#include "level/Meal.h"
#include "level/StatePopupAnimation.h"
#include "platform/draw/Layers.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/widgets/Image.h"
#include "popups/Parts.h"
#include "ui_fx/ScaleAnimation.h"

REGISTER_COMPONENT(StatusObject);

namespace {
constexpr float SlotHeight = 72;
constexpr float ThreeDishScale = 0.86f;  // at full size, three dishes would hide the table below
constexpr float DishOffset = 10;         // towards the bubble's tail
constexpr float BarOffset = 32.5f;       // of the patience bar, away from the tail
}

void StatusObject::Fields(FieldList& f) {
    f("back", background);
    f("dishes", dishes);
    f("ticks", ticks);
    f("CheckClick", CheckClick);
    f("TimeLest", TimeLest);
    TouchTarget::Fields(f);
}

void StatusObject::ShowOrder(const std::vector<int>& order, const GuestPlace& place) {
    if (order.empty()) return;
    auto count = static_cast<float>(order.size());
    // The guest is still moving to the place, so this uses the position and scale that they will have there.
    const Node &bubble = *place.bubbleCentre, &feet = *place.feet;
    const Vec2 guestScale = feet.scale;
    const float side = bubble.scale.x < 0 ? -1 : 1;  // 1: the tail points to the left
    node().position = (bubble.CanvasPosition() - feet.CanvasPosition()) / guestScale.x;
    if (order.size() > 1) node().position.y += place.bubbleRises[order.size() == 2 ? 0 : 1] / guestScale.y;
    const float bubbleScale = order.size() > 2 ? ThreeDishScale : 1;
    // Guests farther back are smaller, but their bubbles aren't.
    restScale = {bubbleScale / guestScale.x, bubbleScale / guestScale.y};
    node().size.y = count * SlotHeight + 18;  // the whole bubble can be tapped
    node().layer = Layer::Bubbles;
    node().order = 0;
    static constexpr const char* pictures[]{"level/parts/order-bubble-1", "ui/order-bubble-2",
                                            "ui/order-bubble-3"};
    background->SetPicture(pictures[std::min(order.size(), dishes.size()) - 1]);
    background->node().scale = {side, 1};
    for (size_t i = 0; i < dishes.size(); ++i) {
        bool isUsed = i < order.size();
        dishes[i]->node().SetActive(isUsed);
        if (!isUsed) continue;
        dishes[i]->Show(order[i]);
        dishes[i]->node().position = {-DishOffset * side, ((count - 1) / 2 - static_cast<float>(i)) * SlotHeight};
        ticks[i]->SetActive(false);
        ticks[i]->position = dishes[i]->node().position;
    }
    // The mark for a tap is below the dishes: on a dish, it would look like the tick for "served".
    CheckClick->position = {0, -count * SlotHeight / 2 - 6};
    TimeLest->Begin({BarOffset * side, 0}, count * SlotHeight - 2);

    AudioManage::PlayShowBubble();
    node().SetActive(true);
    node().scale = restScale * 0.3f;
    Animate(node()).ScaleTo(restScale).Over(0.25f).Ease(Ease::OutBack);
}

void StatusObject::MarkServed(int slot) {
    EndTapFeedback();
    Run(TickOff(slot));
}

Task StatusObject::TickOff(int slot) {
    auto i = static_cast<size_t>(slot);
    Node& dish = dishes[i]->node();
    Animate(dish).ScaleTo(1.15f).Over(0.05f).Next().ScaleTo(1).Over(0.1f);
    co_await Seconds(Meal::FlightSeconds);
    ticks[i]->SetActive(true);
    ticks[i]->scale = {0, 0};
    Animate(*ticks[i]).ScaleTo(1).Over(0.25f).Ease(Ease::OutBack);
    Animate(dish).FadeAllTo(0).Over(0.2f);  // otherwise its edge would show behind the tick
}

void StatusObject::SetUrgent(bool isUrgent) {
    StopTweens(node(), "urgent");
    node().rotation = 0;
    background->node().colour = Color::FromHex(isUrgent ? "#ffcdc4" : "#ffffff");
    if (!isUrgent) return;
    Tween shake = Animate(node());
    for (float degrees : {-3.0f, 3.0f, -3.0f, 2.0f, 0.0f}) shake.TurnTo(degrees).Over(0.06f).Next();
    shake.TurnTo(0).Over(0.5f).Loop(Forever).Named("urgent");  // a pause before it shakes again
}

void StatusObject::Close() {
    Animate(node()).ScaleTo(0).Over(0.18f).Ease(Ease::InBack).Then([this] { node().SetActive(false); });
}

void StatusObject::OnTapped(const Pointer&) { SelectStatus(); }

void StatusObject::SelectStatus() {
    AudioManage::PlayButtonNormalClick();
    if (ObjCustomer->IsMoving) return;
    ShowTapFeedback();
    auto chef = CharacterObject::Instance();
    if (!ObjCustomer->isOrder || !chef) return;                    // isOrder: the guest is at their place
    chef->SendChef({ObjCustomer->idClick, ObjCustomer->Place()});  // idClick: the spot where she serves the guest
}

void StatusObject::ShowTapFeedback() {
    BubbleEffect(node(), restScale);
    Run(ShowFor(0.7f, CheckClick));
}

void StatusObject::EndTapFeedback() {
    CheckClick->SetActive(false);
    StopScaleAnimation(node());
    Animate(node()).ScaleTo(restScale).Over(0.2f);
}

void StatusObject::ShowMissing(const Hands& offered) {
    EndTapFeedback();
    float delay = 0;
    for (size_t i = 0; i < dishes.size(); ++i) {
        if (!dishes[i]->node().IsActive() || ObjCustomer->LstIDFoodTemp[i] < 0) continue;  // -1: served
        for (int offeredDish : offered.dishes)
            if (offeredDish) dishes[i]->HighlightMissingParts(offeredDish);
        Node& dish = dishes[i]->node();
        FinishTweens(dish, "jump");
        Animate(dish).JumpTo(dish.position, 16, 2).Delay(delay).Over(0.6f).Ease(Ease::Linear).Named("jump");
        // It grows, stays large for a moment and shrinks again.
        Tween tween = Animate(dish).ScaleTo(1.25f).Delay(delay).Over(0.12f);
        tween.Next()
            .ScaleTo(1.25f)
            .Over(0.3f)
            .Next()
            .ScaleTo(1)
            .Over(0.25f)
            .Ease(Ease::OutBack)
            .Named("jump");
        delay += 0.12f;
    }
}
