// What a player does between two levels: takes what is due, rebuilds the island and buys the recommended upgrades.
#pragma once
#include "Diary.h"
#include "app/PendingRewards.h"

struct Errands {
    Diary& diary;

    void TakeDailyGifts() const;
    void Do(int restaurant) const;
    void Shop(int restaurant) const;

    static void Take(const Reward& reward) { PendingRewards().Add(reward); }

  private:
    void TakeAwards() const;
    void RebuildIsland() const;
    void VisitTruck() const;
    void BuyOutfits() const;
};
