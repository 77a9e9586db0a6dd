// Each third of a restaurant's upgrades brings coins, once. The first restaurant and the burgers have none.
#pragma once
#include <vector>

#include "app/OwedPrizes.h"
#include "upgrades/Offers.h"

// Notes what is due by now as given and owed, in one write. No coins: nothing is due.
Prize OweDueGifts(const std::vector<Offer>& offers, OwedPrizes& owed);
