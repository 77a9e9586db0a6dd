// What the upgrade screen tells the next level.
#pragma once
#include <set>

#include "state/Numbered.h"

struct UpgradeSetting {
    Numbered<std::set<int>, 9> isUpgrade;  // of each restaurant: products bought since its last level
};
