// What a player does between two levels: claims gifts and awards, rebuilds the island, buys recommended upgrades.
#pragma once
#include "CareerLog.h"
#include "app/PendingRewards.h"

struct Errands {
    CareerLog& log;

    void ClaimDailyGifts() const;
    void RunAll(int restaurant) const;
    void BuyUpgrades(int restaurant) const;

    static void Grant(const Reward& reward) {
        PendingRewards().Add(reward);
    }  // the temporary grants it at once

  private:
    void ClaimAwards() const;
    void RebuildIsland() const;
    void VisitTruck() const;
    void BuyOutfits() const;
};
