// Gifts: daily bonus, worlds, login, videos, thanks for an update. All come from the configuration tables.
#pragma once
#include <map>
#include <string>

#include "state/Kinds.h"
#include "state/Numbered.h"

struct RewardSetting {
    int FB_RewardGem = 0, FB_RewardHeart = 0;  // hearts here are minutes of unlimited hearts
    int World_RewardCoin = 0, World_RewardGem = 0, World_RewardHeart = 0;
    Numbered<int, 3> World_RewardBoost;

    std::map<int, InfoDaily> _infoDaily;  // by day, from 0
    int Max_Day = 0;

    Numbered<int, 5> videoGem;  // gems that a video on the map can give ...
    Numbered<int, 5> Per_gems;  // ... and how likely each is, see ads/Tickets.h
    int GemsWatchShop = 0, CoinsWatchShop = 0;

    // The customer who offers a video: his gifts, and how likely each is.
    int Customerads_coins = 0, Customerads_gems = 0, Customerads_HeartIntinifi = 0;
    Numbered<int, 8> Customerads_Boost;
    int Customerads_State = 0;  // wins between two offers; 0: never
    int Per_customerAds_coins = 0, Per_customerAds_gem = 0;
    Numbered<int, 8> Per_customerAds_boost;
    int IAPAds_Gem = 0, IAPAds_State = 0;  // the video after closing the shop: gems, and how many a day

    int coinThanks = 0, ratioGemUpdate = 0;
    int _countDoubleCoin = 3, _maxDoubleCoin = 3;  // doubled wins left today, and allowed per day

    // Never read by the game.
    int SoCloseState = 0, Per_customerAds_heart = 0;
    std::string textThanks;
};
