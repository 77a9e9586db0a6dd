// What a player does between two levels: claims gifts and awards, rebuilds the island, buys recommended upgrades.
#pragma once
#include "CareerLog.h"
#include "app/PendingRewards.h"

struct Errands {
    CareerLog& log;

    void ClaimDailyGifts() const;
    void RunAll(int restaurant) const;  // all except the daily gifts; upgrades only for this restaurant
    void BuyUpgrades(int restaurant) const;

    // Gives the player the reward at once, because the temporary PendingRewards grants it when it is destroyed.
    static void Grant(const Reward& reward) { PendingRewards().Add(reward); }

  private:
    void ClaimAwards() const;
    void RebuildIsland() const;
    void VisitTruck() const;
    void BuyOutfits() const;
};
