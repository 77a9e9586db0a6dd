// What the next level needs to know from the upgrade screen.
#pragma once
#include <map>
#include <set>

struct UpgradeSetting {
    std::map<int, std::set<int>> isUpgrade;  // by restaurant: products bought since its last level
};
