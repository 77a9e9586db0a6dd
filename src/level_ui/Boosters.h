// The nine helpers a player can own: one table for all screens that show, sell or use them. Their numbers are those of
// GameData.Booster and of the statistics.
#pragma once
#include "state/GameData.h"
#include "state/GameSetting.h"

struct Booster {
    int number;
    int BoosterSetting::*price;  // gems
    const char* picture;
    const char* name;  // terms
    const char* text;

    // Those used in a level open at a level of the first world, or with their lesson.
    int BoosterSetting::*unlockLevel = nullptr;
    const char* lesson = nullptr;  // stored when it was taught

    StoredCount& Held() const { return GameData.Booster(number); }
    int Price() const { return GameSetting.*price; }
    void Spend() const;  // one is used
    int PriceOfThree() const { return 3 * Price() - GameSetting._x3boost; }
    bool IsTaught() const;
    bool IsLocked() const;
};

inline constexpr int BoosterKinds = 9;
const Booster& BoosterNumber(int number);  // 1 to 9
