#include "app/Boosters.h"

#include <algorithm>

#include "app/MyFirebaseTracking.h"
#include "platform/storage/KeyValueStore.h"
#include "state/AppHooks.h"
#include "state/GameSetting.h"
#include "state/LevelProgress.h"

const Booster& GetBooster(int number) {
    static const std::vector<Booster> all(std::begin(BoosterRows), std::end(BoosterRows));
    return all[static_cast<size_t>(std::clamp(number, 1, BoosterKindCount) - 1)];
}

std::vector<Booster> ChosenBoosters() {
    std::vector<Booster> chosen;
    for (const BoosterRow& row : BoosterRows)
        if (row.isChosen && GameSetting.*row.isChosen) chosen.emplace_back(row);
    return chosen;
}

int Booster::Price() const { return GameSetting.*price; }
int Booster::PriceOfThree() const { return 3 * Price() - GameSetting._x3boost; }  // _x3boost: the discount

void Booster::UseOne() const {
    Count() = std::max(0, Count() - 1);  // writes the stored number
    MyFirebaseTracking::UseBoost(number);
    MyFirebaseTracking::UserBoost();  // reports how many of each booster are left
    // The social network's analytics gets only speed (4), patience (5), more time (8) and second chance (9).
    if (number == 4 || number == 5 || number >= 8)
        AppHooks.LogAppEvent("Use_Boost_" + std::to_string(number) + "_v" + GameSetting.strVersion,
                             GameSetting.Num_Levels);
}

int Booster::UnlockedAtLevel() const { return unlockLevel ? GameSetting.*unlockLevel : 0; }
bool Booster::IsIntroduced() const { return introducedKey && Storage().HasKey(introducedKey); }

// In the level that unlocks a booster, it stays locked until its tutorial has introduced it.
bool Booster::IsLocked() const {
    return unlockLevel && GameSetting.IDWorldMap == 1 && GameSetting.Num_Levels <= UnlockedAtLevel() &&
           !IsIntroduced();
}

// Boosters used during a level can also be bought without their tutorial, if the player's current level has a
// higher number than the level that unlocks them. This compares only the numbers, although each world's levels start
// again from 1.
bool Booster::IsUnlockedInShop() const {
    constexpr int FirstUsedDuringLevel = 4;
    if (!introducedKey || IsIntroduced()) return true;
    return number >= FirstUsedDuringLevel &&
           LevelProgress::CurrentLevel(GameSetting.IDWorldMap, 0) > UnlockedAtLevel();
}
