#include "support/Equip.h"

#include "platform/storage/KeyValueStore.h"
#include "state/Items.h"
#include "state/Restaurants.h"

void Equip(int restaurant, int level, int star) {
    const Restaurant& kitchen = *FindRestaurant(restaurant);
    for (int number = 1; number <= 90; ++number)
        Storage().SetInt("Tutorial" + std::to_string(kitchen.world) + std::to_string(number), 1);
    for (auto tutorial : {"TutorialTime", "TutorialLike", "TutorialItemBurn", "TutorialNMC",
                          "TutorialBoostSpeed", "TutorialBoostPatience", "TutorialBoostFastCook",
                          "TutorialCupcakeMap", "TutorialUpgrade", "IsFinish1", "IsFinish2", "IsFinish3"})
        Storage().SetInt(tutorial, 1);

    std::vector<const Item*> foods;
    const double progress = double(level - kitchen.firstLevel) / (kitchen.lastLevel - kitchen.firstLevel);
    for (const Item& item : Items) {
        if (item.restaurant != restaurant || item.levelKey.empty()) continue;
        const std::string key(item.levelKey);
        if (item.kind == ItemKind::Food) foods.push_back(&item);
        else if (item.kind == ItemKind::Decoration) Storage().SetInt(key, star == 3 ? 3 : 1);
        else Storage().SetInt(key, std::min(3, int(progress + 0.5) + star));
    }
    // Upgrades per food, by star: at the restaurant's first level, and how many more at its last.
    constexpr double AtStart[]{0, 0.7, 1.5}, Growth[]{0.9, 0.6, 0.4};
    const double upgrades = (AtStart[star - 1] + Growth[star - 1] * progress) * double(foods.size());
    for (size_t i = 0; i < foods.size(); ++i)  // upgrades are bought for one food after the other
        Storage().SetInt(std::string(foods[i]->levelKey),
                         std::min(3, 1 + int(std::ceil((upgrades - double(i)) / double(foods.size())))));
}
