// Rewards for daily visits, finished worlds, the social login, ads and updates, from the configuration tables.
#pragma once
#include <map>
#include <string>

#include "state/OneBasedArray.h"
#include "state/SharedTypes.h"

// The fields for hearts hold minutes of unlimited hearts.
struct RewardSetting {
    int FB_RewardGem = 0, FB_RewardHeart = 0;  // for the first social login
    int World_RewardCoin = 0, World_RewardGem = 0, World_RewardHeart = 0;
    OneBasedArray<int, 3> World_RewardBoost;  // one booster each, by its number in state/BoosterTable.h; 0: none

    std::map<int, InfoDaily> _infoDaily;  // by day, from 0
    int Max_Day = 0;                      // number of days in _infoDaily

    // The map's ad button gives one of four amounts of gems, videoGem[1] to videoGem[4]. The chances of the first
    // three are in Per_gems[2] to Per_gems[4], out of 99. The fourth gets the rest.
    OneBasedArray<int, 5> videoGem;
    OneBasedArray<int, 5> Per_gems;
    int GemsWatchShop = 0, CoinsWatchShop = 0;  // for an ad in the shop: the player chooses gems or coins

    // The guest on the map who offers an ad: the possible rewards, and their chances (Per_...) out of 99. Unlimited
    // hearts get the rest. Both arrays list the boosters in the order 1, 2, 3, 4, 5, 6, 8, 7.
    int Customerads_coins = 0, Customerads_gems = 0, Customerads_HeartIntinifi = 0;
    OneBasedArray<int, 8> Customerads_Boost;
    int Customerads_State = 0;  // wins between two offers; 0: no offers
    int Per_customerAds_coins = 0, Per_customerAds_gem = 0;
    OneBasedArray<int, 8> Per_customerAds_boost;
    int IAPAds_Gem = 0, IAPAds_State = 0;  // ads offered after closing the shop: gems for each; limit per day

    int coinThanks = 0;      // coins for updating the game
    int ratioGemUpdate = 0;  // gems for each level reached in the first edition, see RewardNewGame
    int _countDoubleCoin = 3, _maxDoubleCoin = 3;  // wins that can still be doubled today; the limit per day

    // Loaded from the tables, but without effect in the game.
    int SoCloseState = 0, Per_customerAds_heart = 0;
    std::string textThanks;
};
