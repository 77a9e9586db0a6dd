#include "app/Boosters.h"

#include "app/MyFirebaseTracking.h"
#include "platform/store/KeyValueStore.h"
#include "state/GameSetting.h"
#include "state/LevelProgress.h"
#include "state/Outside.h"

namespace {
using Of = BoosterSetting;

constexpr Booster Boosters[BoosterKinds]{
    // Chosen before a level
    {1, &Of::PriceNoFire, "hub/parts/boost-no-burn", "Boost2", "Shop6", &Of::LevBossterNofire, "UnlockNofire"},
    {2, &Of::PriceTimer, "hub/parts/boost-quick-pans", "Boost3", "Shop7", &Of::LevBossterTimer, "UnlockTimer"},
    {3, &Of::PriceDoubleCoin, "hub/parts/boost-double-coins", "Boost4", "Shop8", &Of::LevBossterPrice,
     "UnlockPrice"},
    // Used while it runs
    {4, &Of::PriceSpeed, "screens/parts/boost-speed", "Boost1", "Tus26", &Of::UnlockBoostSpeed,
     "TutorialBoostSpeed"},
    {5, &Of::PricePartience, "screens/parts/boost-patience", "Boost10", "Tus27", &Of::UnlockBoostPatience,
     "TutorialBoostPatience"},
    {6, &Of::PriceFastcook, "screens/parts/boost-fast-cook", "Boost11", "Tus28", &Of::UnlockBoostFastCook,
     "TutorialBoostFastCook"},
    // When it was nearly lost
    {7, &Of::Price3Customer, "screens/parts/rescue-guests", "Boost7", "Boost5"},
    {8, &Of::Price30s, "screens/parts/rescue-time", "Boost8", "Boost6"},
    {9, &Of::priceChance, "hub/parts/boost-second-chance", "Boost9", "2nd5"},
};
}

const Booster& BoosterNumber(int number) { return Boosters[std::clamp(number, 1, BoosterKinds) - 1]; }

int Booster::Price() const { return GameSetting.*price; }
int Booster::PriceOfThree() const { return 3 * Price() - GameSetting._x3boost; }

void Booster::Spend() const {
    Held() = std::max(0, Held() - 1);
    MyFirebaseTracking::UseBoost(number);
    MyFirebaseTracking::UserBoost();
    if (number == 4 || number == 5 || number >= 8)
        Outside.LogAppEvent("Use_Boost_" + std::to_string(number) + "_v" + GameSetting.strVersion,
                            GameSetting.Num_Levels);
}

bool Booster::IsUnveiled() const { return mark && Store().HasKey(mark); }

// The level that opens it does so with its lesson, so without that it is still closed there.
bool Booster::IsLocked() const {
    return unlockLevel && GameSetting.IDWorldMap == 1 && GameSetting.Num_Levels <= GameSetting.*unlockLevel &&
           !IsUnveiled();
}

// Those used in a level open with it, whether or not their lesson was there.
bool Booster::IsOpenInShop() const {
    if (!mark || IsUnveiled()) return true;
    return number >= 4 && LevelProgress::NewestLevel(GameSetting.IDWorldMap, 0) > GameSetting.*unlockLevel;
}
