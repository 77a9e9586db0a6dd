// The nine helpers a player can own: one table for all screens that show, sell or use them. Their numbers are those of
// GameData.Booster and of the statistics.
#pragma once
#include "state/GameData.h"

struct BoosterSetting;

struct Booster {
    int number;
    int BoosterSetting::*price;  // gems
    const char* picture;
    const char* name;  // terms
    const char* text;

    // Those for before and during a level open at one of the first world. The mark is stored when they were unveiled there.
    int BoosterSetting::*unlockLevel = nullptr;
    const char* mark = nullptr;

    StoredCount& Held() const { return GameData.Booster(number); }
    std::string Badge() const {
        return "hub/parts/helper-" + std::to_string(number);
    }  // its picture on a round back
    int Price() const;
    void Spend() const;  // one is used
    int PriceOfThree() const;
    bool IsUnveiled() const;
    bool IsLocked() const;  // of those used in a level, in the one that was chosen last
    bool IsOpenInShop() const;
};

inline constexpr int BoosterKinds = 9;
const Booster& BoosterNumber(int number);  // 1 to 9
