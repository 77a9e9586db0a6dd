// What boosters and cupcakes cost, do and wait for. All from the configuration tables.
#pragma once
#include "state/Numbered.h"

struct BoosterSetting {
    int PriceNoFire = 0, PriceTimer = 0, PriceDoubleCoin = 0;  // gems, as all prices here
    int Price3Customer = 0, Price30s = 0, priceChance = 0;
    int PriceSpeed = 0, PricePartience = 0, PriceFastcook = 0;
    int priceBuyHeart = 0;
    int QuantityBoot = 0;  // boosters in one purchase
    int _x3boost = 0;      // gems saved by three purchases at once

    float _boostSpeed = 0;    // a running step in percent of a walking step
    float TimeBoostCook = 0;  // what every clock cooks in under the fast-cook booster
    int timeAdsHeart = 0;     // minutes between two heart videos

    int LevBossterNofire = 0, LevBossterTimer = 0, LevBossterPrice = 0;  // levels that open them
    int UnlockBoostSpeed = 0, UnlockBoostPatience = 0, UnlockBoostFastCook = 0;
    int UnlockDecorate = 0;  // the resort

    int CurrentUpgradeCupcake = 1;                   // 1 to 6
    Numbered<int, 6> IndextCup{{3, 2, 2, 2, 2, 2}};  // cupcakes held at each step
    Numbered<int, 6> PriceCup;                       // of reaching the step
    int priceTimeCupcake = 0;                        // for refilling at once
    int _openCupcake = 0;                            // level

    // Filled, but nobody asks for them: patience is refilled at once, and the truck always takes two hours.
    float TimeWait = 0, TimeCupcake = 0;
};
