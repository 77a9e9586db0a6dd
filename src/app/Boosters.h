// A row of the table of boosters, with functions for the screens that show, sell or use them.
#pragma once
#include <string>
#include <vector>

#include "state/BoosterTable.h"
#include "state/GameData.h"

struct Booster : BoosterRow {
    explicit Booster(const BoosterRow& row) : BoosterRow(row) {}

    StoredBoosterCount& Count() const { return GameData.BoosterCount(number); }  // how many the player has
    std::string Icon() const { return "hub/parts/booster-" + std::to_string(number); }  // a round picture
    int Price() const;
    int PriceOfThree() const;     // less than three times Price(); both are in gems
    void UseOne() const;          // takes one from the player and reports it to analytics
    int UnlockedAtLevel() const;  // the level in world 1 that unlocks the booster; 0: always available
    bool IsIntroduced() const;    // by its tutorial; always false for boosters 7 to 9, which have none
    bool IsLocked() const;        // in the current level
    bool IsForSale() const { return sale.reason; }  // the shop offers it
    bool IsUnlockedInShop() const;                  // the player can already buy it there
};

const Booster& GetBooster(int number);  // from 1 to BoosterKindCount
// Those that the player takes into the current or next level. Only boosters 1 to 3 can be chosen in this way.
std::vector<Booster> ChosenBoosters();
