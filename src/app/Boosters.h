// A helper as all screens show, sell and use it.
#pragma once
#include "state/BoosterTable.h"
#include "state/GameData.h"

struct Booster : BoosterRow {
    explicit Booster(const BoosterRow& row) : BoosterRow(row) {}

    StoredCount& Held() const { return GameData.Booster(number); }
    std::string Badge() const { return "hub/parts/helper-" + std::to_string(number); }  // on a round back
    int Price() const;
    int PriceOfThree() const;
    void Spend() const;   // one is used
    int OpensAt() const;  // a level of the first world; 0: always there
    bool IsUnveiled() const;
    bool IsLocked() const;  // of those used in a level, in the one that was chosen last
    bool IsSold() const { return sale.reason; }
    bool IsOpenInShop() const;
};

const Booster& BoosterNumber(int number);  // from 1 to BoosterKinds
std::vector<Booster> ChosenBoosters();     // before the level
