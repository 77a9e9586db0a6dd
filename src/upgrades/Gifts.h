// The player gets coins as a gift for buying a third, two thirds and all of a restaurant's upgrades. The donut
// shop and the burger restaurant have no such gifts.
#pragma once
#include <vector>

#include "app/PendingRewards.h"
#include "upgrades/ItemUpgrade.h"

// `upgrades` holds all upgrades of one restaurant. Adds its due gifts to `pending` and stores that they were given,
// in one write. Returns their sum: 0 coins if no gift was due.
Reward AddDueGifts(const std::vector<ItemUpgrade>& upgrades, PendingRewards& pending);
