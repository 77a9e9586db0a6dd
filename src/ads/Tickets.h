// A raffle for rewards: there are 99 tickets, and the balance tables say how many of them win which reward.
#pragma once
#include <vector>

#include "app/PendingRewards.h"

struct WeightedReward {
    int tickets;
    Reward reward;
    bool isAllowed = true;  // if false, its tickets are taken out, and the chances of all other rewards rise
};

// Returns the reward of each ticket. Tickets that `rewards` doesn't use up win `fallback`.
std::vector<Reward> MakeTickets(const std::vector<WeightedReward>& rewards, const Reward& fallback);

std::vector<Reward> MapAdTickets();    // for an ad on the map
std::vector<Reward> GuestAdTickets();  // for the guest who brings a parcel
