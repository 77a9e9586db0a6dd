#include "restaurants/TriggeredMotion.h"

#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "state/LevelEvents.h"

std::span<const std::string_view> NamesOf(MotionTrigger) {
    static constexpr std::string_view names[]{"Itself", "Arrivals", "Orders", "Cooked", "Passers"};
    return names;
}

void TriggeredMotion::Fields(FieldList& f) {
    f("by", by);
    f("way", way);
    f("lasts", lasts);
}

void TriggeredMotion::OnStart() {
    auto trigger = [this](const LevelEventData&) { left = lasts; };
    if (by == MotionTrigger::Arrivals) Subscribe(LevelEvent::GuestAtEntrance, *this, trigger);
    if (by == MotionTrigger::Cooked) Subscribe(LevelEvent::FoodCooked, *this, trigger);
    if (by == MotionTrigger::Orders)
        Subscribe(LevelEvent::DishServed, *this, [trigger](const LevelEventData& event) {
            auto isServed = [](int dish) { return dish < 0; };
            if (std::ranges::all_of(event.guest->LstIDFoodTemp, isServed)) trigger(event);
        });
}

void TriggeredMotion::OnUpdate() {
    left -= TheStage().GameStep();
    if (by == MotionTrigger::Passers && SomebodyPasses()) left = lasts;
}

bool TriggeredMotion::SomebodyPasses() const {
    auto level = GameManage::Instance();
    if (!level || !level->LstCustomer) return false;
    return std::ranges::any_of(level->LstCustomer->Children(), [this](const Node* child) {
        auto* guest = child->Get<CustomerObject>();
        const Vec2 offset = child->position - way;
        return guest && guest->IsMoving && std::abs(offset.x) < 90 && std::abs(offset.y) < 45;
    });
}
