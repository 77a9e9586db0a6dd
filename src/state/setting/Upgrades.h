// What the upgrade screen tells the next level.
#pragma once
#include <map>
#include <set>

struct UpgradeSetting {
    std::map<int, std::set<int>> isUpgrade;  // of each restaurant: products bought since its last level
};
