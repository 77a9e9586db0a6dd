// The newest kitchen upgrades. The next level in their restaurant shows them with an animation.
#pragma once
#include <map>
#include <set>

struct UpgradeSetting {
    std::map<int, std::set<int>> isUpgrade;  // by restaurant: items upgraded since the last level there
};
