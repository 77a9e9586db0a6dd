// A booster, with all that screens need to show, sell and use it.
#pragma once
#include "state/BoosterTable.h"
#include "state/GameData.h"

struct Booster : BoosterRow {
    explicit Booster(const BoosterRow& row) : BoosterRow(row) {}

    StoredCount& Held() const { return GameData.BoosterCount(number); }
    std::string Badge() const { return "hub/parts/booster-" + std::to_string(number); }  // a round picture
    int Price() const;
    int PriceOfThree() const;
    void Spend() const;   // uses one
    int OpensAt() const;  // the level of the first world that unlocks it; 0: always available
    bool IsUnveiled() const;
    bool IsLocked() const;  // in the level that was chosen last
    bool IsSold() const { return sale.reason; }
    bool IsOpenInShop() const;
};

const Booster& GetBooster(int number);  // from 1 to BoosterKinds
std::vector<Booster> ChosenBoosters();  // those chosen before the level
