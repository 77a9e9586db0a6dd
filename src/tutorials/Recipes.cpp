#include "tutorials/Recipes.h"

#include "chef/CharacterObject.h"
#include "kitchen/ClockManage.h"
#include "kitchen/DrinkMachine.h"
#include "kitchen/ItemClick.h"
#include "kitchen/Station.h"
#include "level/CustomerObject.h"
#include "level/GameManage.h"

namespace {
bool CanHold(const ItemClick& place, const Hands& hands) {
    return std::ranges::any_of(
        place.makes, [&](auto made) { return made[0] == 0 ? hands.Free() >= 0 : hands.Find(made[0]) >= 0; });
}

bool IsThere(const ItemClick& place) { return !place.station || place.station->IsOpen(); }

ItemClick* BoxOf(const ItemClick& pan) {
    for (auto& box : GameManage::Instance()->LstItemClick)
        if (box && std::ranges::any_of(box->pans, [&](auto& one) { return one.Get() == &pan; }))
            return box.Get();
    return nullptr;
}
}

bool WouldWork(const ItemClick& place) {
    auto chef = CharacterObject::Instance();
    if (!chef || !IsThere(place)) return false;
    const Hands& hands = chef->hands;
    switch (place.does) {
        case Verb::Nothing: return false;
        case Verb::Serve:
            return place.ObjCustomerCurrent && place.ObjCustomerCurrent->isOrder &&
                   std::ranges::any_of(place.ObjCustomerCurrent->ProductID,
                                       [&](int dish) { return hands.Find(dish) >= 0; });
        case Verb::StartPan:
            return std::ranges::any_of(place.pans, [](auto& pan) {
                return pan && pan->_clock && !pan->_clock->isNull && IsThere(*pan);
            });
        case Verb::Take: return (!place._clock || place._clock->isComplete) && CanHold(place, hands);
        case Verb::Add: return CanHold(place, hands);
        case Verb::Drink: return place.machine && place.machine->FullCup() && CanHold(place, hands);
        case Verb::Tray: return place.idFood ? hands.Free() >= 0 : hands.Held() > 0;
        case Verb::Trash: return hands.Held() > 0;
    }
    return false;
}

std::vector<ItemClick*> WayTo(int dish) {
    auto level = GameManage::Instance();
    if (!level) return {};
    for (auto& place : level->LstItemClick) {
        if (!place || !IsThere(*place)) continue;
        for (auto [from, to] : place->makes) {
            if (to != dish) continue;
            std::vector<ItemClick*> way;
            if (from != 0) {
                way = WayTo(from);
                if (way.empty()) continue;
            } else if (ItemClick* box = BoxOf(*place)) {
                way = {box, nullptr};
            }
            way.push_back(place.Get());
            return way;
        }
    }
    return {};
}
