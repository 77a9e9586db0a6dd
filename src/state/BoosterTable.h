// The boosters a player can own. Saved games and analytics contain their numbers, so a new one gets the next number.
// docs/additions.md lists what else it needs.
#pragma once
#include <iterator>

#include "state/setting/Boosters.h"
#include "state/setting/Shift.h"

struct BoosterRow {
    int number;
    const char* countKey;       // stored key of how many the player has
    const char* analyticsName;  // name of this count in the analytics
    const char* picture;
    const char *nameTextKey, *descriptionTextKey;

    // This booster's column in the configuration table PriceBoostShop: one row has prices, another unlock levels.
    int column;
    int BoosterSetting::*price;
    // Boosters 1 to 6 are unlocked by a level of the first world, where a tutorial introduces them.
    // `introducedKey` is stored when that tutorial is finished.
    int BoosterSetting::*unlockLevel = nullptr;
    const char* introducedKey = nullptr;
    bool ChosenBoosterSetting::*isChosen = nullptr;  // the player takes one into the next level

    // How analytics names a purchase: why gems were spent, and the id and name of what was bought. The shop doesn't
    // sell boosters without these names.
    struct {
        const char *reason = nullptr, *item = nullptr, *name = nullptr;
    } sale{};
};

inline constexpr BoosterRow BoosterRows[]{
    // Chosen before a level: food doesn't burn, food cooks in half the time, dishes earn twice the coins
    {.number = 1,
     .countKey = "BossterNofire",
     .analyticsName = "Nofire",
     .picture = "hub/parts/boost-no-burn",
     .nameTextKey = "Boost2",
     .descriptionTextKey = "Shop6",
     .column = 1,
     .price = &BoosterSetting::PriceNoFire,
     .unlockLevel = &BoosterSetting::LevBossterNofire,
     .introducedKey = "UnlockNofire",
     .isChosen = &ChosenBoosterSetting::isNofire,
     .sale = {"BUY_NOFIRE", "boost_pack_0", "booster_no_fire"}},
    {.number = 2,
     .countKey = "BossterTimer",
     .analyticsName = "Timer",
     .picture = "hub/parts/boost-quick-pans",
     .nameTextKey = "Boost3",
     .descriptionTextKey = "Shop7",
     .column = 2,
     .price = &BoosterSetting::PriceTimer,
     .unlockLevel = &BoosterSetting::LevBossterTimer,
     .introducedKey = "UnlockTimer",
     .isChosen = &ChosenBoosterSetting::isNoTimer,
     .sale = {"BUY_bstTIMER", "boost_pack_1", "booster_timer"}},
    {.number = 3,
     .countKey = "BossterPrice",
     .analyticsName = "Price",
     .picture = "hub/parts/boost-double-coins",
     .nameTextKey = "Boost4",
     .descriptionTextKey = "Shop8",
     .column = 3,
     .price = &BoosterSetting::PriceDoubleCoin,
     .unlockLevel = &BoosterSetting::LevBossterPrice,
     .introducedKey = "UnlockPrice",
     .isChosen = &ChosenBoosterSetting::isNoPrice,
     .sale = {"BUY_bstPrice", "boost_pack_2", "booster_price"}},
    // Used during a level: the chef runs, waiting guests become patient again, food cooks almost at once
    {.number = 4,
     .countKey = "BoostGameplay1",
     .analyticsName = "Speed",
     .picture = "screens/parts/boost-speed",
     .nameTextKey = "Boost1",
     .descriptionTextKey = "Tus26",
     .column = 7,
     .price = &BoosterSetting::PriceSpeed,
     .unlockLevel = &BoosterSetting::UnlockBoostSpeed,
     .introducedKey = "TutorialBoostSpeed",
     .sale = {"BUY_bstSpeed", "boost_pack_6", "booster_gameplay1"}},
    {.number = 5,
     .countKey = "BoostGameplay2",
     .analyticsName = "Patience",
     .picture = "screens/parts/boost-patience",
     .nameTextKey = "Boost10",
     .descriptionTextKey = "Tus27",
     .column = 8,
     .price = &BoosterSetting::PricePartience,
     .unlockLevel = &BoosterSetting::UnlockBoostPatience,
     .introducedKey = "TutorialBoostPatience",
     .sale = {"BUY_bstPatience", "boost_pack_5", "booster_gameplay2"}},
    {.number = 6,
     .countKey = "BoostGameplay3",
     .analyticsName = "Fastcook",
     .picture = "screens/parts/boost-fast-cook",
     .nameTextKey = "Boost11",
     .descriptionTextKey = "Tus28",
     .column = 9,
     .price = &BoosterSetting::PriceFastcook,
     .unlockLevel = &BoosterSetting::UnlockBoostFastCook,
     .introducedKey = "TutorialBoostFastCook",
     .sale = {"BUY_bstFastCook", "boost_pack_7", "booster_gameplay3"}},
    // Offered when a level is nearly lost: three more guests, 30 more seconds, a second chance
    {.number = 7,
     .countKey = "BoosterCustomer",
     .analyticsName = "NMC",
     .picture = "screens/parts/rescue-guests",
     .nameTextKey = "Boost7",
     .descriptionTextKey = "Boost5",
     .column = 4,
     .price = &BoosterSetting::Price3Customer,
     .sale = {"BUY_bstNMC", "boost_pack_3", "booster_customer"}},
    {.number = 8,
     .countKey = "Booster30s",
     .analyticsName = "NMT",
     .picture = "screens/parts/rescue-time",
     .nameTextKey = "Boost8",
     .descriptionTextKey = "Boost6",
     .column = 5,
     .price = &BoosterSetting::Price30s,
     .sale = {"BUY_bstNMT", "boost_pack_4", "booster_30s"}},
    {.number = 9,
     .countKey = "BOOST_CHANCE_QUANTITY",
     .analyticsName = "Chance",
     .picture = "hub/parts/boost-second-chance",
     .nameTextKey = "Boost9",
     .descriptionTextKey = "2nd5",
     .column = 6,
     .price = &BoosterSetting::priceChance},
};
inline constexpr int BoosterKindCount = static_cast<int>(std::size(BoosterRows));

static_assert(
    [] {
        int last = 0;
        for (const BoosterRow& row : BoosterRows)
            if (row.number != ++last) return false;
        return true;
    }(),
    "boosters must be numbered 1, 2, 3 ... in the order of the table");
