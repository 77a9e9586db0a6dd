// Ninety-nine tickets for a surprise reward: the tables say how many each prize has.
#pragma once
#include <vector>

#include "app/OwedPrizes.h"

struct WeightedPrize {
    int tickets;
    Prize prize;
    bool isAllowed = true;  // if not, its tickets are left out and go to no other prize
};

// All tickets to draw from. Those of the 99 that the lots leave over belong to `rest`.
std::vector<Prize> Tickets(const std::vector<WeightedPrize>& lots, const Prize& rest);

std::vector<Prize> TicketsOfMap();    // for an ad on the map
std::vector<Prize> TicketsOfGuest();  // for the guest who brings a parcel
