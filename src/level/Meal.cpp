#include "level/Meal.h"

#include <algorithm>
#include <string>
#include <utility>

#include "app/AudioManage.h"
#include "kitchen/DishView.h"
#include "level/GuestPlace.h"
#include "platform/draw/Layers.h"
#include "platform/draw/Particles.h"
#include "platform/motion/Tween.h"
#include "platform/scene/Stage.h"
#include "platform/skeleton/Skeleton.h"
#include "state/Prices.h"

REGISTER_COMPONENT(Meal);

namespace {
constexpr float PlateScale = 0.84f;   // of a dish on the plate
constexpr float JumpHeight = 46;      // of a dish on its way to the plate
constexpr Vec2 AbovePalm{0, 30};      // from the guest's palm to the dish in it
constexpr float LiftSeconds = 0.16f;  // from the plate to the hand
}

void Meal::Receive(int dish, const Handover& handover) {
    Node& served = node().AddChild("dish");
    dishes.emplace_back(served);
    served.Add<DishView>().Show(dish);
    served.layer = Layer::Bubbles;  // in front of the chef while it flies
    served.SetCanvasPosition(handover.from);
    // Guests farther back are smaller, but their dishes aren't.
    const Vec2 guestScale = handover.place.feet->scale, fullScale{1 / guestScale.x, 1 / guestScale.y};
    const Vec2 plateScale = fullScale * PlateScale;
    served.scale = fullScale;

    // Earlier dishes make room when this one lands. Until then, one of them may still be flying, too.
    constexpr float MakeRoomSeconds = 0.1f;
    place = handover.place;
    for (size_t i = 0; i + 1 < dishes.size(); ++i)
        Animate(*dishes[i])
            .MoveToX(PositionOnPlate(i, dishes.size()).x)
            .Delay(handover.delay + FlightSeconds - MakeRoomSeconds / 2)
            .Over(MakeRoomSeconds);

    const Vec2 target = PositionOnPlate(dishes.size() - 1, dishes.size());
    auto land = [this, &served] {
        served.layer = place->plate->layer;
        served.order = place->plate->order;
        AudioManage::PlayTray();
    };
    Tween flight = Animate(served).JumpTo(target, JumpHeight).Delay(handover.delay).Over(FlightSeconds);
    flight.Ease(Ease::InOutSine).Then(land);
    Tween tween = Animate(served).ScaleTo(fullScale * 1.12f).Delay(handover.delay).Over(FlightSeconds * 0.6f);
    tween.Next().ScaleTo(plateScale).Over(FlightSeconds * 0.4f).Ease(Ease::InQuad);
    tween.Next().ScaleTo(plateScale * Vec2{1.16f, 0.8f}).Over(0.06f);
    tween.Next().ScaleTo(plateScale).Over(0.24f).Ease(Ease::OutBack);
}

Vec2 Meal::PositionOnPlate(size_t index, size_t count) const {
    const float spacing = count > 2 ? 18 : 28;  // so that three dishes fit
    const Vec2 offset{(static_cast<float>(index) - static_cast<float>(count - 1) / 2) * spacing, 0};
    // Relative to the feet's final position, because the guest may still be sitting down.
    const Node& feet = *place->feet;
    return (place->plate->CanvasPosition() + offset - feet.CanvasPosition()) / feet.scale.x;
}

void Meal::Eat(Skeleton& guest, const char* handBone, int biteCount) {
    eater = guest;
    eatingHandBone = handBone;
    bitesForOtherDishes = biteCount;  // LiftNext() subtracts those for the first dish
    guest.onEvent = [this](const std::string& moment) {
        if (moment == "bite") Bite();
    };
    LiftNext();
}

void Meal::LiftNext() {
    if (dishes.empty() || !dishes.front()) return;
    bitesLeftOnDish = std::max(1, bitesForOtherDishes / static_cast<int>(dishes.size()));
    bitesForOtherDishes -= bitesLeftOnDish;
    liftProgress = 0;
    positionOnPlate = dishes.front()->position;
    for (size_t i = 1; i < dishes.size(); ++i)  // the others take its place
        Animate(*dishes[i]).MoveToX(PositionOnPlate(i - 1, dishes.size() - 1).x).Over(LiftSeconds);
}

void Meal::OnUpdate() {
    if (!eater || dishes.empty() || !dishes.front()) return;
    liftProgress = std::min(1.0f, liftProgress + TheStage().GameStep() / LiftSeconds);
    Vec2 positionInHand = eater->BonePosition(eatingHandBone) + AbovePalm * dishes.front()->scale;
    dishes.front()->position = Lerp(positionOnPlate, positionInHand, EaseAt(Ease::InOutQuad, liftProgress));
}

void Meal::Bite() {
    if (dishes.empty() || !dishes.front()) return;
    Node& dish = *dishes.front();
    bool isDrink = dish.Get<DishView>()->ShownDish() == DrinkId;
    if (!isDrink) Burst("crumbs", node(), dish.CanvasPosition() - Vec2{0, 28});
    StopTweens(dish);
    if (--bitesLeftOnDish > 0) {
        if (isDrink) Animate(dish).TurnTo(24).Over(0.1f).Next().TurnTo(0).Delay(0.06f).Over(0.15f);
        else Animate(dish).ScaleTo(dish.scale * 0.72f).Over(0.1f).Ease(Ease::OutBack);
        return;
    }
    Animate(dish).ScaleTo(0).Over(0.1f).Then([&dish] { dish.Remove(); });
    dishes.erase(dishes.begin());
    LiftNext();
}

void Meal::Clear() {
    eater = {};
    Node& guest = *node().Parent();
    for (auto& dish : std::exchange(dishes, {})) {
        if (!dish) continue;
        StopTweens(*dish);
        dish->SetParent(*guest.Parent());  // the guest walks off while the dish disappears
        dish->scale = dish->scale * guest.scale;
        Animate(*dish).ScaleTo(0).Over(0.2f).Ease(Ease::InBack).Then([dish] { dish->Remove(); });
    }
}
