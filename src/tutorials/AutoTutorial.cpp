#include "tutorials/AutoTutorial.h"

#include <algorithm>
#include <optional>

#include "chef/CharacterObject.h"
#include "kitchen/ClockManage.h"
#include "kitchen/DrinkMachine.h"
#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "level/HeartTimeLest.h"
#include "level/StatusObject.h"
#include "platform/motion/Tween.h"
#include "platform/scene/Stage.h"
#include "state/GameSetting.h"
#include "state/LevelEvents.h"
#include "state/LevelRules.h"
#include "state/Restaurants.h"
#include "tutorials/Recipes.h"

REGISTER_COMPONENT(AutoTutorial);

namespace {
constexpr float IdleSeconds = 4;

bool AreHintsOn() {
    const Restaurant* restaurant = FindRestaurant(GameSetting.IDRestaurant);
    return restaurant && restaurant->showsHints;
}

Vec2 CentreOf(const Node& node) { return node.ToCanvas() * node.Bounds().Centre(); }
}

void AutoTutorial::OnCreate() {
    Subscribe(LevelEvent::PlaceTapped, *this, [this](const LevelEventData& event) {
        // `currentProduct` is the place that the hand points at. A tap elsewhere ends the hint.
        if (currentProduct.Get() != event.place) return resetTime();
        if (!placesToTap.empty()) return showNextStep();
        // Without `placesToTap`, the hand points at burnt food, which a double tap throws away.
        if (!event.place->_clock->IsBurnt()) {  // thrown away: the next hint comes at once
            destroyHand();
            timeShowAT = 0;
        }
    });
    // A guest has received a dish.
    Subscribe(LevelEvent::PatienceRefilled, *this, [this](const LevelEventData&) { resetTime(); });
    Subscribe(LevelEvent::FoodCooked, *this, [this](const LevelEventData& event) {
        if (!event.canBurn) return;  // machines refill by themselves
        if (placesToTap.empty()) {
            // Burnt food becomes good again when a booster rescues a lost level.
            if (currentProduct && !currentProduct->_clock->IsBurnt()) resetTime();
            return;
        }
        const ItemClick* awaited = nextIndex < placesToTap.size() ? placesToTap[nextIndex].Get() : nullptr;
        if (awaited && awaited->_clock && awaited->_clock->IsCooked()) showNextStep();
        else resetTime();  // other food is done
    });
    Subscribe(LevelEvent::FoodBurnt, *this, [this](const LevelEventData&) { resetTime(); });
}

void AutoTutorial::OnDisable() { destroyHand(); }

void AutoTutorial::resetTime() {
    timeShowAT = IdleSeconds;
    destroyHand();
    placesToTap.clear();
}

void AutoTutorial::destroyHand() {
    if (hand) hand->Remove();
    showAT = false;
    currentProduct = {};
}

void AutoTutorial::OnUpdate() {
    if (GameSetting.isGamewin || GameSetting.isGameLose || GameSetting.isNeedTimer || GameSetting.isInTutorial)
        return destroyHand();
    if (!IsShiftRunning() || !AreHintsOn()) return;
    timeShowAT -= TheStage().GameStep();
    CustomerObject* leastPatient = LeastPatientGuest();
    if (!leastPatient) {
        minCus = {};
        return resetTime();
    }
    const bool hasGuestChanged = minCus.Get() != leastPatient;
    minCus = leastPatient;
    if (hasGuestChanged && showAT) {  // the running hint was for another guest
        destroyHand();
        StartHint();
    } else if (!hasGuestChanged && !showAT && timeShowAT <= 0) {
        StartHint();
    }
}

// A pan with burnt food that must be thrown away first, because all pans for a required food are in use.
// In `places`, null stands for waiting until a pan is done.
static ItemClick* BlockingBurntPan(const std::vector<ItemClick*>& places) {
    for (ItemClick* place : places) {
        if (!place || place->FreePan()) continue;
        if (ItemClick* burntPan = place->BurntPan()) return burntPan;
    }
    return nullptr;
}

// Starts only while the chef's hands are empty and no pan holds food, except burnt food.
void AutoTutorial::StartHint() {
    placesToTap.clear();
    auto chef = CharacterObject::Instance();
    auto level = GameManage::Instance();
    if (!chef || !level || chef->hands.DishCount() > 0) return;
    auto isBusy = [](auto& place) {
        return place && place->_clock && place->_clock->burns && !place->_clock->IsFree() &&
               !place->_clock->IsBurnt();
    };
    if (std::ranges::any_of(level->LstItemClick, isBusy)) return;
    // The first dish that the guest is still waiting for; those already served are -1.
    auto dish = std::ranges::find_if(minCus->LstIDFoodTemp, [](int id) { return id > 0; });
    if (dish == minCus->LstIDFoodTemp.end()) return;
    const auto found = PlacesToTapFor(*dish, /*usesTrays=*/true);
    if (ItemClick* burntPan = BlockingBurntPan(found)) return PointAtBurnt(*burntPan);
    if (found.empty() || !chef->CanUse(*found.front())) return;
    placesToTap.assign(found.begin(), found.end());
    nextIndex = 0;
    showNextStep();
}

void AutoTutorial::showNextStep() {
    if (placesToTap.empty()) return;
    destroyHand();
    showAT = true;
    if (nextIndex >= placesToTap.size()) {  // only the guest is left to tap
        if (minCus) PointAt(TapPosition(*minCus));
        placesToTap.clear();
        return;
    }
    currentProduct = placesToTap[nextIndex++];
    if (!currentProduct) return;  // the player must wait for a pan, so there is no hand until FoodCooked
    PointAt(TapPosition(*currentProduct));
}

Vec2 AutoTutorial::TapPosition(const ItemClick& place) {
    const std::optional<Vec2> cup = place.machine ? place.machine->FullCupCentre() : std::nullopt;
    return cup ? *cup : CentreOf(place.node());
}

Vec2 AutoTutorial::TapPosition(const CustomerObject& guest) {
    constexpr float ChestHeight = 110;
    return guest.node().CanvasPosition() + Vec2{0, ChestHeight * guest.node().scale.y};
}

void AutoTutorial::SpawnHand(Vec2 canvasPosition) {
    hand = TheStage().Spawn("hint-hand", TheStage().Root());
    constexpr Vec2 HandOffset{16, -34};  // puts the fingertip close to the position
    hand->SetCanvasPosition(canvasPosition + HandOffset);
}

void AutoTutorial::PointAt(Vec2 canvasPosition) {
    SpawnHand(canvasPosition);
    Animate(*hand).MoveBy({-8, 12}).Over(0.35f).Ease(Ease::InOutSine).Loop(Forever, LoopKind::BackAndForth);
}

// The hand shows a double tap, over and over. Levels that forbid throwing food away give no such hint.
void AutoTutorial::PointAtBurnt(ItemClick& pan) {
    if (HasRule(LEVEL_TYPE::NO_RECYLE)) return;
    showAT = true;
    currentProduct = &pan;
    SpawnHand(CentreOf(pan.node()));
    constexpr Vec2 Down{-12, 18};
    Tween taps = Animate(*hand);
    for (Vec2 move : {Down, Down * -1, Down, Down * -1})
        taps.MoveBy(move).Over(0.13f).Ease(Ease::InOutSine).Next();
    taps.MoveBy({}).Over(0.7f).Loop(Forever);  // a pause before the next double tap
}
