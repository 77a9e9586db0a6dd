// The contents of packs, kits, offers and the piggy bank, and the app store's prices.
#pragma once
#include <map>
#include <string>

#include "state/OneBasedArray.h"
#include "state/SharedTypes.h"

// The kits have a reduced price for a limited time, see TimedSale.h. The starter pack is another product:
// CoinStarterPack etc. below.
struct StarterKit {
    std::string Name;  // not shown
    int Gem = 0, Coin = 0;
    OneBasedArray<int, 8> Boost;  // how many of each booster; ContentsOf in Products.cpp knows their order
    int SaleOffer = 0;            // 1: the kit goes on sale again after a sale has ended
    int TimeSale = 0;             // duration of the sale in hours
};

struct GemBundle {
    std::string Title;  // not shown
    int Gem = 0;
    OneBasedArray<int, 8> Boost;  // like StarterKit::Boost, but in another order
    float Extra = 0;              // not shown
};

struct ShopSetting {
    // What packs hold, by number from 1. Numbers 1 to 6 are the gem packs, and 7 to 12 the combo packs 1 to 6.
    OneBasedArray<int, 12> CoinsPack, GemsPack;
    // Gem packs come with a bonus. For them, GemsPack is the number of gems without it, GemsPackSales the number that
    // the player gets, and GemsPackSalesOff the bonus in percent.
    OneBasedArray<int, 12> GemsPackSales;
    OneBasedArray<int, 6> GemsPackSalesOff;
    // QuantityBoot...: boosters of each kind in the pack. BoostHelperPack: how many boosters, all of one kind.
    int CoinStarterPack = 0, GemStarterPack = 0, QuantityBootSP = 0;
    int CoinSpecialOffer = 0, GemSpecialOffer = 0, QuantityBootSO = 0;
    int GemHelperPack = 0, BoostHelperPack = 0;
    OneBasedArray<int, 6> Cb_BoostX;  // boosters of each kind in a combo pack
    OneBasedArray<StarterKit, 6> P;   // the starter kits; only 1 and 2 are in the tables
    OneBasedArray<GemBundle, 6> B;    // the bundles; only 1 is in the tables

    int GemPiggyMin = 0, GemPiggyMax = 0;  // gems at which the piggy bank can be bought, and is full
    int GemColPiggy1 = 0;                  // gems that a win adds while there are fewer than GemPiggyMin
    int GemColPiggy2 = 0;                  // gems that a win adds after that
    int TimePiggy = 0;                     // hours that the piggy bank is on offer
    int GemCollectPiggy = 0;               // gems added by the last win
    bool CollectPiggy = false;             // the map still has to show how these gems arrive
    int OpenPiggy = 0;                     // 0: no new piggy bank starts

    std::map<std::string, std::string> localPriceDictionary;  // by product id, as shown to the player
    std::map<std::string, float> _priceDictionary;            // the same prices as numbers

    // What the player had before the level. Back on the map, the wallet counts up from there.
    int Current_Coins_Temp = 0, Current_Gems_Temp = 0;

    // Never read by the game: the helper pack uses the stored key "Helper".
    int HP_TypeBoost = 0;  // a HelperPack, see LevelRules.h
};
