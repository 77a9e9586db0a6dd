#include "support/Equip.h"

#include "platform/store/KeyValueStore.h"
#include "state/Items.h"
#include "state/Restaurants.h"

void Equip(int restaurant, int level, int star) {
    const Restaurant& kitchen = *FindRestaurant(restaurant);
    for (int one = 1; one <= 90; ++one)
        Store().SetInt("Tutorial" + std::to_string(kitchen.world) + std::to_string(one), 1);
    for (auto lesson : {"TutorialTime", "TutorialLike", "TutorialItemBurn", "TutorialNMC",
                        "TutorialBoostSpeed", "TutorialBoostPatience", "TutorialBoostFastCook",
                        "TutorialCupcakeMap", "TutorialUpgrade", "IsFinish1", "IsFinish2", "IsFinish3"})
        Store().SetInt(lesson, 1);

    std::vector<const Item*> foods;
    const double part = double(level - kitchen.firstLevel) / (kitchen.lastLevel - kitchen.firstLevel);
    for (const Item& item : Items) {
        if (item.restaurant != restaurant || item.level.empty()) continue;
        const std::string key(item.level);
        if (item.kind == ItemKind::Food) foods.push_back(&item);
        else if (item.kind == ItemKind::Decoration) Store().SetInt(key, star == 3 ? 3 : 1);
        else Store().SetInt(key, std::min(3, int(part + 0.5) + star));
    }
    constexpr double Begins[]{0, 0.7, 1.5}, Grows[]{0.9, 0.6, 0.4};
    const double bought = (Begins[star - 1] + Grows[star - 1] * part) * double(foods.size());
    for (size_t i = 0; i < foods.size(); ++i)  // upgrades are bought for one food after the other
        Store().SetInt(std::string(foods[i]->level),
                       std::min(3, 1 + int(std::ceil((bought - double(i)) / double(foods.size())))));
}
