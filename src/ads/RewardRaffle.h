// A raffle for rewards: there are 99 tickets, and the balance tables say how many of them win which reward.
#pragma once
#include <vector>

#include "app/PendingRewards.h"

struct WeightedReward {
    int ticketCount;
    Reward reward;
    // False for a booster that the player doesn't know yet. Its tickets are taken out, so the chances of all other
    // rewards rise.
    bool isAvailable = true;
};

// Returns the reward of each ticket. Tickets that `rewards` doesn't use up win `fallback`.
std::vector<Reward> MakeTickets(const std::vector<WeightedReward>& rewards, const Reward& fallback);

std::vector<Reward> TicketsForMapAd();    // for the map's ad button
std::vector<Reward> TicketsForGuestAd();  // for the guest on the map who offers a gift for watching an ad
