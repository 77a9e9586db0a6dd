// What packs, kits, offers and the piggy bank hold, and the store's own prices.
#pragma once
#include <map>
#include <string>
#include <vector>

#include "state/Kinds.h"
#include "state/Numbered.h"

struct StarterKit {
    std::string Name;  // not shown
    int Gem = 0, Coin = 0;
    Numbered<int, 8> Boost;
    int SaleOffer = 0;  // 1 offers the kit again after its time
    int TimeSale = 0;   // hours
};

struct GemBundle {
    std::string Title;  // not shown, like Extra
    int Gem = 0;
    Numbered<int, 8> Boost;
    float Extra = 0;
};

struct ShopSetting {
    Numbered<int, 12> CoinsPack, GemsPack;  // coin packs 11 and 12 hold no coins
    Numbered<int, 12> GemsPackSales;        // GemsPack1Sales: what a pack holds in a sale ...
    Numbered<int, 6> GemsPackSalesOff;      // ... and by how many percent that is more
    int CoinStarterPack = 0, GemStarterPack = 0, QuantityBootSP = 0;
    int CoinSpecialOffer = 0, GemSpecialOffer = 0, QuantityBootSO = 0;
    int GemHelperPack = 0, BoostHelperPack = 0;
    Numbered<int, 6> Cb_BoostX;  // Cb1_BoostX: boosters of each kind in a combo pack
    Numbered<StarterKit, 6> P;   // the tables know kits 1 and 2
    Numbered<GemBundle, 6> B;    // the tables know bundle 1; Title1 is B[1].Title

    int GemPiggyMin = 0, GemPiggyMax = 0;
    int GemColPiggy1 = 0, GemColPiggy2 = 0;  // gems a win puts in: below the minimum, from there on
    int TimePiggy = 0;                       // hours from the first gem
    int GemCollectPiggy = 0;                 // added by the last win
    bool CollectPiggy = false;
    int OpenPiggy = 0;

    std::map<std::string, std::string> localPriceDictionary;  // by product id, as the player reads it
    std::map<std::string, float> _priceDictionary;

    int Current_Coins_Temp = 0, Current_Gems_Temp = 0;  // where the next count-up starts

    // Set, but nobody asks for it: the helper pack reads the stored "Helper".
    int HP_TypeBoost = 0;  // 1 no burning, 2 timer, 3 double coins, 4 patience
};
