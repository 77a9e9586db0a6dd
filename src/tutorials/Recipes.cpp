#include "tutorials/Recipes.h"

#include "kitchen/DrinkMachine.h"
#include "level/GameManage.h"

namespace {
ItemClick* BoxOf(const ItemClick& pan) {
    for (auto& box : GameManage::Instance()->LstItemClick)
        if (box && std::ranges::any_of(box->pans, [&](auto& one) { return one.Get() == &pan; }))
            return box.Get();
    return nullptr;
}

bool ComesFromAMachine(int dish) {
    return std::ranges::any_of(GameManage::Instance()->LstItemClick, [&](auto& place) {
        return place && place->machine && place->machine->gives == dish;
    });
}

// Until it is in her hand, or on the board where it is put together.
std::vector<ItemClick*> Making(int dish) {
    for (auto& place : GameManage::Instance()->LstItemClick) {
        if (!place || !place->IsOpen()) continue;
        if (place->puts && place->puts == dish) return {place.Get(), nullptr, place->pans[0].Get()};
        for (auto [from, to] : place->makes) {
            if (to != dish) continue;
            std::vector<ItemClick*> way;
            if (from != 0 && !ComesFromAMachine(from)) {
                way = Making(from);
                if (way.empty()) continue;
            }
            ItemClick* station = place.Get();
            if (ItemClick* box = BoxOf(*place)) {
                way.insert(way.begin(), {box, nullptr});
                auto filled = std::ranges::find_if(box->pans, [](auto& pan) { return pan && pan->IsFree(); });
                if (filled != box->pans.end()) station = filled->Get();
            }
            way.push_back(station);
            return way;
        }
    }
    return {};
}
}

std::vector<ItemClick*> WayTo(int dish) {
    if (!GameManage::Instance()) return {};
    std::vector<ItemClick*> way = Making(dish);
    if (way.empty() || way.back()->onto.empty()) return way;
    ItemClick* board = way.back()->onto[0].Get();
    way.push_back(board);
    if (board && !board->pans.empty()) way.insert(way.end(), {nullptr, board->pans[0].Get()});
    return way;
}
