#include "level/Meal.h"

#include "app/AudioManage.h"
#include "kitchen/DishView.h"
#include "platform/draw/Layers.h"
#include "platform/draw/Particles.h"
#include "platform/motion/Tween.h"
#include "platform/scene/Stage.h"
#include "platform/skeleton/Skeleton.h"
#include "state/Prices.h"

REGISTER_COMPONENT(Meal);

namespace {
constexpr float Size = 0.84f;  // scale of a dish on the plate
}

void Meal::Receive(int dish, const Way& way) {
    Node& served = node().AddChild("dish");
    dishes.emplace_back(served);
    served.Add<DishView>().Show(dish);
    served.layer = Layer::Bubbles;  // in front of the chef while it flies
    served.SetPlaceOnCanvas(way.from);
    Vec2 upright{1 / node().Parent()->scale.x, 1 / node().Parent()->scale.y}, full = upright * Size;
    served.scale = upright;

    Vec2 there = served.Parent()->ToCanvas().Inverse() * (way.plate.PlaceOnCanvas() + Vec2{way.beside, 0});
    auto lands = [&served, layer = way.plate.layer, order = way.plate.order] {
        served.layer = layer, served.order = order;
        AudioManage::PlayTray();
    };
    Animate(served).JumpTo(there, 46).Delay(way.after).Over(Lands).Ease(Ease::InOutSine).Then(lands);
    Tween tween = Animate(served).ScaleTo(upright * 1.12f).Delay(way.after).Over(Lands * 0.6f);
    tween.Next().ScaleTo(full).Over(Lands * 0.4f).Ease(Ease::InQuad);
    tween.Next().ScaleTo(full * Vec2{1.16f, 0.8f}).Over(0.06f);
    tween.Next().ScaleTo(full).Over(0.24f).Ease(Ease::OutBack);
}

void Meal::Eat(Skeleton& who, const char* inHand, int inBites) {
    eater = who;
    hand = inHand;
    bites = inBites;
    who.onMoment = [this](const std::string& moment) {
        if (moment == "bite") Bite();
    };
    LiftNext();
}

void Meal::LiftNext() {
    if (dishes.empty() || !dishes.front()) return;
    ofThis = std::max(1, bites / static_cast<int>(dishes.size()));
    bites -= ofThis;
    lifted = 0;
    stood = dishes.front()->at;
}

void Meal::OnUpdate() {
    if (!eater || dishes.empty() || !dishes.front()) return;
    constexpr float Lifts = 0.16f;  // seconds
    lifted = std::min(1.0f, lifted + TheStage().GameStep() / Lifts);
    Vec2 palm = eater->BonePlace(hand) + Vec2{0, 30} * dishes.front()->scale;
    dishes.front()->at = Mix(stood, palm, EaseAt(Ease::InOutQuad, lifted));
}

void Meal::Bite() {
    if (dishes.empty() || !dishes.front()) return;
    Node& dish = *dishes.front();
    bool drinks = dish.Get<DishView>()->Shown() == Drink;
    if (!drinks) Burst("crumbs", node(), dish.PlaceOnCanvas() - Vec2{0, 28});
    StopTweens(dish);
    if (--ofThis > 0) {
        if (drinks) Animate(dish).TurnTo(24).Over(0.1f).Next().TurnTo(0).Delay(0.06f).Over(0.15f);
        else Animate(dish).ScaleTo(dish.scale * 0.72f).Over(0.1f).Ease(Ease::OutBack);
        return;
    }
    Animate(dish).ScaleTo(0).Over(0.1f).Then([&dish] { dish.Remove(); });
    dishes.erase(dishes.begin());
    LiftNext();
}

void Meal::Clear() {
    eater = {};
    for (auto& dish : std::exchange(dishes, {}))
        if (dish) dish->Remove();
}
