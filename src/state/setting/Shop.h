// The contents of packs, kits, offers and the piggy bank, and the app store's prices.
#pragma once
#include <map>
#include <string>
#include <vector>

#include "state/Kinds.h"
#include "state/Numbered.h"

// Sold in a sale of limited time, see SaleWindow.h. The starter pack is another product: CoinStarterPack etc. below.
struct StarterKit {
    std::string Name;  // not shown
    int Gem = 0, Coin = 0;
    Numbered<int, 8> Boost;  // how many of each booster, in the order of the table, see ContentsOf in Products.cpp
    int SaleOffer = 0;       // 1: the kit goes on sale again after a sale has ended
    int TimeSale = 0;        // duration of the sale in hours
};

struct GemBundle {
    std::string Title;  // not shown
    int Gem = 0;
    Numbered<int, 8> Boost;  // like StarterKit::Boost, but in another order
    float Extra = 0;         // not shown
};

struct ShopSetting {
    Numbered<int, 12> CoinsPack, GemsPack;  // coin packs 11 and 12 hold no coins
    Numbered<int, 12> GemsPackSales;        // the gems in each pack during a sale ...
    Numbered<int, 6> GemsPackSalesOff;      // ... and how many percent more that is
    // QuantityBoot...: boosters of each kind in the pack.
    int CoinStarterPack = 0, GemStarterPack = 0, QuantityBootSP = 0;
    int CoinSpecialOffer = 0, GemSpecialOffer = 0, QuantityBootSO = 0;
    int GemHelperPack = 0, BoostHelperPack = 0;
    Numbered<int, 6> Cb_BoostX;  // boosters of each kind in a combo pack
    Numbered<StarterKit, 6> P;   // only kits 1 and 2 are in the tables
    Numbered<GemBundle, 6> B;    // only bundle 1 is in the tables

    int GemPiggyMin = 0, GemPiggyMax = 0;
    int GemColPiggy1 = 0, GemColPiggy2 = 0;  // gems that a win adds: below GemPiggyMin, and from there on
    int TimePiggy = 0;                       // hours that the piggy bank is on offer
    int GemCollectPiggy = 0;                 // gems added by the last win
    bool CollectPiggy = false;               // the map still has to show them
    int OpenPiggy = 0;                       // not 0: the piggy bank is offered at all

    std::map<std::string, std::string> localPriceDictionary;  // by product id, as shown to the player
    std::map<std::string, float> _priceDictionary;            // the same prices as numbers

    int Current_Coins_Temp = 0, Current_Gems_Temp = 0;  // the map's wallet counts up from here

    // Never read by the game: the helper pack uses the stored key "Helper".
    int HP_TypeBoost = 0;  // 1 no burning, 2 timer, 3 double coins, 4 patience
};
