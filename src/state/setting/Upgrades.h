// Passes the player's purchases from the upgrade screen to the next level.
#pragma once
#include <map>
#include <set>

struct UpgradeSetting {
    std::map<int, std::set<int>> isUpgrade;  // by restaurant: numbers of the items upgraded since its last level
};
