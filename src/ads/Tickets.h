// Ninety-nine tickets for a surprise reward: the tables say how many each reward has.
#pragma once
#include <vector>

#include "app/PendingRewards.h"

struct WeightedReward {
    int tickets;
    Reward reward;
    bool isAllowed = true;  // if not, its tickets are left out and go to no other reward
};

// All tickets to draw from. Those of the 99 that the lots leave over belong to `rest`.
std::vector<Reward> Tickets(const std::vector<WeightedReward>& lots, const Reward& rest);

std::vector<Reward> TicketsOfMap();    // for an ad on the map
std::vector<Reward> TicketsOfGuest();  // for the guest who brings a parcel
