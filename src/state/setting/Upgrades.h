// What the upgrade screens and the next level tell each other.
#pragma once
#include <map>
#include <set>

#include "state/Numbered.h"

struct UpgradeSetting {
    bool isClickUpgrade = false;           // a purchase is under way: the cards take no taps
    std::map<int, int> IndexRecomedArray;  // product: its place among the recommendations
    Numbered<std::set<int>, 9> isUpgrade;  // of each restaurant: products bought since its last level
};
