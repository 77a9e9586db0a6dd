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
std::vector<ItemClick*> Making(int dish, bool usesTrays) {
    for (auto& place : GameManage::Instance()->LstItemClick)
        if (usesTrays && place && place->does == Verb::Tray && place->idFood == dish) return {place.Get()};
    for (auto& place : GameManage::Instance()->LstItemClick) {
        if (!place || !place->IsOpen()) continue;
        if (place->puts && place->puts == dish) return {place.Get(), nullptr, place->pans[0].Get()};
        for (auto [from, to] : place->makes) {
            if (to != dish || (from != 0 && BoxOf(*place))) continue;  // what has cooked is taken up first
            std::vector<ItemClick*> way;
            if (from != 0 && !ComesFromAMachine(from)) {
                way = Making(from, usesTrays);
                if (way.empty()) continue;
            }
            ItemClick* station = place.Get();
            if (ItemClick* box = BoxOf(*place)) {
                way.insert(way.begin(), {box, nullptr});
                if (ItemClick* filled = box->FreePan()) station = filled;
            }
            way.push_back(station);
            return way;
        }
    }
    return {};
}
}

std::vector<ItemClick*> WayTo(int dish, bool usesTrays) {
    if (!GameManage::Instance()) return {};
    std::vector<ItemClick*> way = Making(dish, usesTrays);
    if (way.empty() || way.back()->onto.empty()) return way;
    ItemClick* board = way.back()->onto[0].Get();
    way.push_back(board);
    if (board && !board->pans.empty()) way.insert(way.end(), {nullptr, board->pans[0].Get()});
    return way;
}
