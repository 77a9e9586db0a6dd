// Boosters, hearts and cupcakes: prices, effects, waiting times and the levels that unlock them. All but
// CurrentUpgradeCupcake come from the configuration tables.
#pragma once
#include "state/OneBasedArray.h"

struct BoosterSetting {
    // All prices in this file are in gems.
    int PriceNoFire = 0, PriceTimer = 0, PriceDoubleCoin = 0;  // no burning, cooking in half the time, double coins
    int Price3Customer = 0, Price30s = 0, priceChance = 0;  // more guests, more time, second chance
    int PriceSpeed = 0, PricePartience = 0, PriceFastcook = 0;
    int priceBuyHeart = 0;  // of one heart
    int QuantityBoot = 0;   // how many boosters a card in the shop sells at once
    int _x3boost = 0;       // gems saved by buying three at once in a BoosterOffer

    float _boostSpeed = 0;    // time of the chef's steps with the speed booster, in percent of the usual time
    float TimeBoostCook = 0;  // seconds to cook anything with the fast-cook booster, instead of its own time
    int timeAdsHeart = 0;     // minutes between two ads that give a heart

    // The levels of world 1 that unlock the boosters; LevBossterTimer is for half the cooking time, LevBossterPrice
    // for double coins.
    int LevBossterNofire = 0, LevBossterTimer = 0, LevBossterPrice = 0;
    int UnlockBoostSpeed = 0, UnlockBoostPatience = 0, UnlockBoostFastCook = 0;
    int UnlockDecorate = 0;  // the level of world 1 that unlocks the resort

    int CurrentUpgradeCupcake = 1;  // upgrade level of the cupcake truck, 1 to 6
    // The number of cupcakes that the truck brings at each upgrade level. The tables replace these defaults.
    OneBasedArray<int, 6> IndextCup{{3, 2, 2, 2, 2, 2}};
    OneBasedArray<int, 6> PriceCup;  // price of each upgrade level
    int priceTimeCupcake = 0;        // base price for skipping the wait, see Cupcakes::SkipWaitPrice
    int _openCupcake = 0;            // the level of world 1 that unlocks cupcakes

    // Loaded but never used: the patience booster works at once, and the truck always takes two hours.
    float TimeWait = 0, TimeCupcake = 0;
};
