/*
 * Decides when a decoration may move: a level event or a guest in the doorway sets a countdown to
 * `activeSeconds`, and IsTriggered() is true while it is above 0. Derived classes that override
 * OnStart or OnUpdate must call the ones here, because the first subscribes to the event and the
 * second runs the countdown.
 */
#include "restaurants/TriggeredMotion.h"

#include <algorithm>
#include <cmath>

#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "state/LevelEvents.h"

std::span<const std::string_view> NamesOf(MotionTrigger) {
    static constexpr std::string_view names[]{"Always", "Arrivals", "Orders", "Cooked", "Passers"};
    return names;
}

void TriggeredMotion::Fields(FieldList& f) {
    f("trigger", trigger);
    f("doorway", doorway);
    f("activeSeconds", activeSeconds);
}

void TriggeredMotion::OnStart() {
    auto startMotion = [this](const LevelEventData&) { activeSecondsLeft = activeSeconds; };
    // Always and Passers need no event: IsTriggered() and OnUpdate() check them.
    if (trigger == MotionTrigger::Arrivals) Subscribe(LevelEvent::GuestAtEntrance, *this, startMotion);
    if (trigger == MotionTrigger::Cooked) Subscribe(LevelEvent::FoodCooked, *this, startMotion);
    if (trigger == MotionTrigger::Orders)
        Subscribe(LevelEvent::DishServed, *this, [startMotion](const LevelEventData& event) {
            auto isServed = [](int dish) { return dish < 0; };  // in the guest's order, -1 replaces served dishes
            // An order of {-1, 4} still waits for dish 4; {-1, -1} is complete, and so is an empty
            // order.
            const bool isOrderComplete = std::ranges::all_of(event.guest->LstIDFoodTemp, isServed);
            if (isOrderComplete) startMotion(event);
        });
}

void TriggeredMotion::OnUpdate() {
    // Counts down before the check, so a guest who walks through the doorway keeps renewing the
    // full time, which runs out only after the guest has left or stopped.
    activeSecondsLeft -= TheStage().GameStep();
    if (trigger == MotionTrigger::Passers && IsAnyonePassing()) activeSecondsLeft = activeSeconds;
}

bool TriggeredMotion::IsAnyonePassing() const {
    static constexpr Vec2 HalfDoorway{90, 45};  // half the size of the area around `doorway`
    auto level = GameManage::Instance();
    if (!level || !level->LstCustomer) return false;
    return std::ranges::any_of(level->LstCustomer->Children(), [this](const Node* child) {
        auto* guest = child->Get<CustomerObject>();
        // A guest 80 to the side and 40 above counts; one 95 to the side doesn't.
        const Vec2 offset = child->position - doorway;
        return guest && guest->IsMoving && std::abs(offset.x) < HalfDoorway.x &&
               std::abs(offset.y) < HalfDoorway.y;
    });
}
