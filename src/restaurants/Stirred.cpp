/*
 * Holds a countdown that level events or a guest near `way` set to `lasts`, and that IsStirred()
 * compares with 0. A class that overrides OnStart or OnUpdate must call the ones here, or events
 * don't set the countdown or it never runs down.
 */
#include "restaurants/Stirred.h"

#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "state/LevelEvents.h"

std::span<const std::string_view> NamesOf(StirredBy) {
    static constexpr std::string_view names[]{"Itself", "Arrivals", "Orders", "Cooked", "Passers"};
    return names;
}

void Stirred::Fields(FieldList& f) {
    f("by", by);
    f("way", way);
    f("lasts", lasts);
}

void Stirred::OnStart() {
    auto stir = [this](const LevelNews&) { left = lasts; };
    if (by == StirredBy::Arrivals) Hear(LevelEvent::GuestAtEntrance, *this, stir);
    if (by == StirredBy::Cooked) Hear(LevelEvent::FoodCooked, *this, stir);
    if (by == StirredBy::Orders)
        Hear(LevelEvent::DishServed, *this, [stir](const LevelNews& news) {
            // Served dishes are negative in the guest's order: {-1, 7} doesn't stir yet, {-1, -1}
            // does.
            auto isServed = [](int dish) { return dish < 0; };
            if (std::ranges::all_of(news.guest->LstIDFoodTemp, isServed)) stir(news);
        });
}

void Stirred::OnUpdate() {
    left -= TheStage().GameStep();
    // Comes after the subtraction, so the countdown keeps its full length while somebody passes.
    if (by == StirredBy::Passers && SomebodyPasses()) left = lasts;
}

bool Stirred::SomebodyPasses() const {
    auto level = GameManage::Instance();
    if (!level || !level->LstCustomer) return false;
    return std::ranges::any_of(level->LstCustomer->Children(), [this](const Node* child) {
        auto* guest = child->Get<CustomerObject>();
        const Vec2 apart = child->at - way;
        return guest && guest->IsMoving && std::abs(apart.x) < 90 && std::abs(apart.y) < 45;
    });
}
