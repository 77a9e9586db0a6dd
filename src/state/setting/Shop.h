// The contents of packs, kits, offers and the piggy bank, and the store's own prices.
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
    int SaleOffer = 0;  // 1: offers the kit again after its time is up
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
    Numbered<int, 12> GemsPackSales;        // GemsPack1Sales: the gems in a pack during a sale ...
    Numbered<int, 6> GemsPackSalesOff;      // ... and how many percent more that is
    int CoinStarterPack = 0, GemStarterPack = 0, QuantityBootSP = 0;
    int CoinSpecialOffer = 0, GemSpecialOffer = 0, QuantityBootSO = 0;
    int GemHelperPack = 0, BoostHelperPack = 0;
    Numbered<int, 6> Cb_BoostX;  // Cb1_BoostX: boosters of each kind in a combo pack
    Numbered<StarterKit, 6> P;   // the tables know kits 1 and 2
    Numbered<GemBundle, 6> B;    // the tables know bundle 1; Title1 is B[1].Title

    int GemPiggyMin = 0, GemPiggyMax = 0;
    int GemColPiggy1 = 0, GemColPiggy2 = 0;  // gems added by a win: below the minimum, and from there on
    int TimePiggy = 0;                       // hours that it stays open
    int GemCollectPiggy = 0;                 // added by the last win
    bool CollectPiggy = false;
    int OpenPiggy = 0;

    std::map<std::string, std::string> localPriceDictionary;  // by product id, as shown to the player
    std::map<std::string, float> _priceDictionary;

    int Current_Coins_Temp = 0, Current_Gems_Temp = 0;  // where the next count-up starts

    // Never read by the game: the helper pack uses the stored "Helper".
    int HP_TypeBoost = 0;  // 1 no burning, 2 timer, 3 double coins, 4 patience
};
