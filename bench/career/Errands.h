// What a player does between two levels: takes what is due, rebuilds the island and buys the recommended upgrades.
#pragma once
#include "Diary.h"
#include "app/OwedPrizes.h"

struct Errands {
    Diary& diary;

    void TakeDailyGifts() const;
    void Do(int restaurant) const;
    void Shop(int restaurant) const;

    static void Take(const Prize& prize) { OwedPrizes().Owe(prize); }

  private:
    void TakeAwards() const;
    void RebuildIsland() const;
    void VisitTruck() const;
    void BuyOutfits() const;
};
