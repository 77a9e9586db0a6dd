// The player gets coins for buying a third, two thirds and all of a restaurant's upgrades, once each. The donut
// shop and the burger restaurant have no such gifts.
#pragma once
#include <vector>

#include "app/PendingRewards.h"
#include "upgrades/ItemUpgrade.h"

// Marks all due gifts as given and adds them to `pending`, in one write. Returns their sum: 0 coins
// if nothing was due.
Reward AddDueGifts(const std::vector<ItemUpgrade>& upgrades, PendingRewards& pending);
