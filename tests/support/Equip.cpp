#include "support/Equip.h"

#include <algorithm>
#include <cmath>
#include <string>
#include <vector>

#include "platform/storage/KeyValueStore.h"
#include "state/Items.h"
#include "state/Restaurants.h"

namespace {
constexpr int MaxLevels = 90;  // of a world
constexpr int MaxUpgradeLevel = 3;
}

void Equip(int restaurantId, int level, int rank) {
    const Restaurant& restaurant = *FindRestaurant(restaurantId);
    for (int tutorialLevel = 1; tutorialLevel <= MaxLevels; ++tutorialLevel)
        Storage().SetInt("Tutorial" + std::to_string(restaurant.world) + std::to_string(tutorialLevel), 1);
    // "IsFinish1" to "IsFinish3" are the tutorials about the rules of levels.
    for (auto tutorial : {"TutorialTime", "TutorialLike", "TutorialItemBurn", "TutorialNMC",
                          "TutorialBoostSpeed", "TutorialBoostPatience", "TutorialBoostFastCook",
                          "TutorialCupcakeMap", "TutorialUpgrade", "IsFinish1", "IsFinish2", "IsFinish3"})
        Storage().SetInt(tutorial, 1);

    std::vector<const Item*> foods;
    // From 0 in the restaurant's first level to 1 in its last.
    const double progress =
        double(level - restaurant.firstLevel) / (restaurant.lastLevel - restaurant.firstLevel);
    for (const Item& item : Items) {
        const bool canBeUpgraded = !item.levelKey.empty();
        if (item.restaurant != restaurant.id || !canBeUpgraded) continue;
        const std::string key(item.levelKey);
        // Decorations are upgraded only once, from level 1 to 3.
        if (item.kind == ItemKind::Food) foods.push_back(&item);
        else if (item.kind == ItemKind::Decoration) Storage().SetInt(key, rank == 3 ? MaxUpgradeLevel : 1);
        else Storage().SetInt(key, std::min(MaxUpgradeLevel, int(progress + 0.5) + rank));
    }
    // Average number of upgrades per food, for stars 1, 2 and 3: in the restaurant's first level, and how many more
    // in its last. `rank` is the star. dish_price() in tools/balance/tables.py has the same numbers.
    constexpr double AtStart[]{0, 0.7, 1.5}, Growth[]{0.9, 0.6, 0.4};
    const double upgradeCount = (AtStart[rank - 1] + Growth[rank - 1] * progress) * double(foods.size());
    for (size_t i = 0; i < foods.size(); ++i) {  // each food gets its first upgrade before any gets a second
        int upgrades = int(std::ceil((upgradeCount - double(i)) / double(foods.size())));
        Storage().SetInt(std::string(foods[i]->levelKey), std::min(MaxUpgradeLevel, 1 + upgrades));
    }
}
