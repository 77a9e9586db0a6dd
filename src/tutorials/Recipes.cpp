#include "tutorials/Recipes.h"

#include "level/GameManage.h"

namespace {
ItemClick* BoxOf(const ItemClick& pan) {
    for (auto& box : GameManage::Instance()->LstItemClick)
        if (box && std::ranges::any_of(box->pans, [&](auto& one) { return one.Get() == &pan; }))
            return box.Get();
    return nullptr;
}
}

std::vector<ItemClick*> WayTo(int dish) {
    auto level = GameManage::Instance();
    if (!level) return {};
    for (auto& place : level->LstItemClick) {
        if (!place || !place->IsOpen()) continue;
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
