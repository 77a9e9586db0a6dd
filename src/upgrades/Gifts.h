// Each third of a restaurant's upgrades earns coins, once. The first restaurant and the burger restaurant have no such gifts.
#pragma once
#include <vector>

#include "app/PendingRewards.h"
#include "upgrades/ItemUpgrade.h"

// Records every gift that is due as given and owed, in one write. A reward without coins means that nothing was due.
Reward AddDueGifts(const std::vector<ItemUpgrade>& upgrades, PendingRewards& pending);
