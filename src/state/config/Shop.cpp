// Reads the tables for the shop, offers, boosters and gifts. {5, &field, 3} copies three columns, 5 to 7, to three
// consecutive fields, see Columns.h.
#include "state/BoosterTable.h"
#include "state/Common.h"
#include "state/ConnectDB.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/config/Columns.h"

namespace {
auto& g = GameSetting;
auto& c = GameConstan;
}  // namespace

// Here and in LoadKeysBundle(), row 1 holds the app store's product ids, row 3 the prices of the same products.
// localPricePack numbers the products in another order, see Products() in shop/Products.cpp.
void ConnectDBState::LoadKeyIAP() {
    LoadRow("KeysIAPGem", "ID", 1,
            {{1, &c.IAP_COMBO[1], 4},
             {5, &c.IAP_10_GEMS},
             {6, &c.IAP_35_GEMS},
             {7, &c.IAP_125_GEMS},
             {8, &c.IAP_300_GEMS},
             {9, &c.IAP_1000_GEMS},
             {10, &c.IAP_2500_GEMS},
             {11, &c.IAP_STARTERPARK},
             {12, &c.IAP_STARTERPARK_SALESOFF},
             {13, &c.IAP_SPECIAL_OFFER},
             {14, &c.IAP_SPECIAL_OFFER_SALEOFF},
             {15, &c.IAP_COMBO[5], 2}});
    LoadRow("KeysIAPGem", "ID", 3,
            {{1, &c.localPricePack[7], 4},
             {5, &c.localPricePack[1], 6},
             {11, &c.localPricePack[11], 4},
             {15, &c.localPricePack[23], 2}});
}

void ConnectDBState::LoadKeysBundle() {
    LoadRow("KeysIAPBundle", "ID", 1,
            {{1, &c.IAP_Bundle1_Sale},
             {2, &c.IAP_Bundle1},
             {3, &c.IAP_LimatedSale},
             {4, &c.IAP_PiggyBank},
             {9, &c.IAP_StarterKit1},
             {10, &c.IAP_StarterKit1_Sale},
             {11, &c.IAP_StarterKit2},
             {12, &c.IAP_StarterKit2_Sale},
             {13, &c.IAP_HELPER_PACK}});
    LoadRow("KeysIAPBundle", "ID", 3,
            {{1, &c.localPricePack[16]},
             {2, &c.localPricePack[15]},
             {3, &c.localPricePack[17]},
             {4, &c.localPricePiggy},
             {9, &c.localPricePack[18], 5}});
}

// The table "Shop" has a column for each product: 1 to 6 gem packs, 7 to 10 and 16 to 17 combo packs, 11 the starter
// pack, 12 the special offer, 15 the helper pack.
void ConnectDBState::LoadCoinsData() {
    LoadRow("Shop", "ID", 1, {{1, &g.CoinsPack[1], 10}, {11, &g.CoinStarterPack}, {12, &g.CoinSpecialOffer}});
}

void ConnectDBState::LoadGemsData() {
    LoadRow("Shop", "ID", 2,
            {{1, &g.GemsPack[1], 10},
             {11, &g.GemStarterPack},
             {12, &g.GemSpecialOffer},
             {15, &g.GemHelperPack},
             {16, &g.GemsPack[11], 2}});
}

void ConnectDBState::LoadGemSalesPercent() { LoadRow("Shop", "ID", 4, {{1, &g.GemsPackSalesOff[1], 6}}); }

void ConnectDBState::LoadGemSalesQuantity() {
    LoadRow("Shop", "ID", 6, {{1, &g.GemsPackSales[1], 10}, {16, &g.GemsPackSales[11], 2}});
}

void ConnectDBState::LoadInfoCombo() {
    LoadRow("Shop", "ID", 7,
            {{7, &g.Cb_BoostX[1], 4},
             {11, &g.QuantityBootSP},
             {12, &g.QuantityBootSO},
             {15, &g.BoostHelperPack},
             {16, &g.Cb_BoostX[5], 2}});
}

// Rows 1 and 2 are the starter kits, 3 and 4 the piggy bank, and 5 is a bundle of gems and boosters.
void ConnectDBState::LoadStaterKit(int idPack) {
    if (idPack == 1 || idPack == 2) {
        StarterKit& kit = g.P[idPack];
        LoadRow("IapOffer", "ID", idPack,
                {{1, &kit.Name},
                 {2, &kit.Gem},
                 {3, &kit.Coin},
                 {4, &kit.Boost[1], 8},
                 {18, &kit.SaleOffer},
                 {19, &kit.TimeSale}});
    }
    if (idPack == 3)
        LoadRow("IapOffer", "ID", 3, {{2, &g.GemPiggyMin}, {3, &g.GemColPiggy1}, {19, &g.TimePiggy}});
    if (idPack == 4) LoadRow("IapOffer", "ID", 4, {{2, &g.GemPiggyMax}, {3, &g.GemColPiggy2}});
    if (idPack == 5)
        LoadRow("IapOffer", "ID", 5,
                {{1, &g.B[1].Title}, {2, &g.B[1].Gem}, {4, &g.B[1].Boost[1], 8}, {15, &g.B[1].Extra}});
}

// In PriceBoostShop, the column "Level" only numbers the rows: 1 holds prices, 2 effects and times, 3 the levels
// that unlock boosters and the resort.
void ConnectDBState::LoadPriceBoostShop() {
    for (const BoosterRow& row : BoosterRows)
        LoadRow("PriceBoostShop", "Level", 1, {{row.column, &(g.*row.price)}});
    LoadRow("PriceBoostShop", "Level", 1, {{12, &g.priceBuyHeart}, {13, &g.QuantityBoot}, {14, &g._x3boost}});
}

void ConnectDBState::LoadInfoBosster() {
    LoadRow("PriceBoostShop", "Level", 2,
            {{7, &g._boostSpeed}, {8, &g.TimeWait}, {9, &g.TimeBoostCook}, {12, &g.timeAdsHeart}});
}

void ConnectDBState::LoadLevelBoost() {
    for (const BoosterRow& row : BoosterRows)
        if (row.unlockLevel) LoadRow("PriceBoostShop", "Level", 3, {{row.column, &(g.*row.unlockLevel)}});
    LoadRow("PriceBoostShop", "Level", 3, {{15, &g.UnlockDecorate}});
}

void ConnectDBState::LoadRewardWatchVideo() {
    LoadRow("RewardWatchVideo", "ID", 1, {{1, &g.videoGem[1], 5}, {6, &g.GemsWatchShop}, {7, &g.CoinsWatchShop}});
}

// Per_gems[i + 1] is the chance of the amount videoGem[i]; Per_gems[1] isn't used.
void ConnectDBState::LoadRewardWatchVideoPer() {
    LoadRow("RewardWatchVideo", "ID", 3, {{1, &g.Per_gems[2], 4}});
}

void ConnectDBState::LoadUpdateCupcake() {
    LoadRow("CupcakeUp", "ID", 1, {{1, &g.IndextCup[1], 6}, {7, &g.TimeCupcake}, {8, &g._openCupcake}});
}

void ConnectDBState::LoadUpdateCupcakePrice() {
    LoadRow("CupcakeUp", "ID", 2, {{1, &g.PriceCup[1], 6}, {7, &g.priceTimeCupcake}});
}

void ConnectDBState::LoadDailyBonus() {
    g._infoDaily.clear();
    g.Max_Day = 0;
    for (const ConfigRow& row : ConnectDB.Table("DailyBonus").rows)
        g._infoDaily[g.Max_Day++] = {.Coin = row.Int(1), .Gem = row.Int(2), .Heart = row.Int(3)};
}

void ConnectDBState::LoadSpinWheelReward() {
    LoadRow("SpineWhell", "ID", 1, {{1, &Common.SpinRewardPack[1], 8}});
}

void ConnectDBState::LoadSpinWheelRatio() {
    LoadRow("SpineWhell", "ID", 2, {{1, &Common.SpinPack[1], 8}, {10, &Common.SpinWheelCoins}});
}

void ConnectDBState::LoadRewardLoginFB() {
    LoadRow("FB_Login", "ID", 1, {{1, &g.FB_RewardGem}, {2, &g.FB_RewardHeart}});
}

void ConnectDBState::LoadRewardWorld(int id) {
    LoadRow("CompelteWorld", "World", id,
            {{1, &g.World_RewardCoin},
             {2, &g.World_RewardGem},
             {3, &g.World_RewardHeart},
             {4, &g.World_RewardBoost[1], 3}});
}
