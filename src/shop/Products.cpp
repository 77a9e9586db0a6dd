#include "shop/Products.h"

#include <algorithm>
#include <array>
#include <map>

#include "platform/storage/KeyValueStore.h"
#include "shop/PiggyBank.h"
#include "state/BoosterTable.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/LevelRules.h"
#include "state/StoredKeys.h"

// The argument only selects this overload.
std::span<const std::string_view> NamesOf(PACK_IAP) {
    static constexpr std::string_view names[]{"GEMS_PACK1",  "GEMS_PACK2",    "GEMS_PACK3",  "GEMS_PACK4",
                                              "GEMS_PACK5",  "GEMS_PACK6",    "COMBO_PACK1", "COMBO_PACK2",
                                              "COMBO_PACK3", "COMBO_PACK4",   "COMBO_PACK5", "COMBO_PACK6",
                                              "STARTERPACK", "SPECIAL_OFFER", "STARTERKIT1", "STARTERKIT2",
                                              "BUNDLE1",     "HELPERPACK",    "PIGGY_BANK"};
    return names;
}

namespace {
using enum PACK_IAP;

// In the order of PACK_IAP. Columns: pack, text key of its name, picture, and optionally the storage key that the
// purchase sets.
constexpr PackInfo PackInfos[]{
    {GEMS_PACK1, "TabGems", "hub/parts/gem-pack-1"},
    {GEMS_PACK2, "TabGems", "hub/parts/gem-pack-2"},
    {GEMS_PACK3, "TabGems", "hub/parts/gem-pack-3"},
    {GEMS_PACK4, "TabGems", "hub/parts/gem-pack-4"},
    {GEMS_PACK5, "TabGems", "hub/parts/gem-pack-5"},
    {GEMS_PACK6, "TabGems", "hub/parts/gem-pack-6"},
    {COMBO_PACK1, "IAP2", "hub/parts/basket-1"},
    {COMBO_PACK2, "IAP3", "hub/parts/basket-2"},
    {COMBO_PACK3, "IAP4", "hub/parts/basket-3"},
    {COMBO_PACK4, "IAP5", "hub/parts/basket-4"},
    {COMBO_PACK5, "IAP6", "hub/parts/basket-5"},
    {COMBO_PACK6, "IAP7", "hub/parts/basket-6"},
    {STARTERPACK, "StarterPack", "screens/parts/gift-closed", "BuyStaterPack"},
    {SPECIAL_OFFER, "SpecialOffer", "hub/parts/gem-pack-5", "BUY_SPECIAL_OFFER"},
    {STARTERKIT1, "Shop10", "screens/parts/gift-closed", "BuyStarterKitPack1"},
    {STARTERKIT2, "Shop11", "hub/parts/gem-pack-6", "BuyStarterKitPack2"},
    {BUNDLE1, "DailyPack", "hub/parts/gem-pack-6", "BuyBundle1_Sale"},
    {HELPERPACK, "HelperPack", "screens/parts/gift-closed"},
    {PIGGY_BANK, "PiggyTitle", "hub/parts/piggy-full", PiggyBank::EndedKey},  // also set when it expires
};

// COMBO_PACK2 is number 2 of its kind.
int NumberInKind(PACK_IAP pack, PACK_IAP firstOfKind) {
    return static_cast<int>(pack) - static_cast<int>(firstOfKind) + 1;
}
bool IsGemPack(PACK_IAP pack) { return pack <= GEMS_PACK6; }

// Each std::map<int, int> below holds quantities of boosters by booster number (see BoosterTable.h), as in
// Reward::boosters.
std::map<int, int> BoostersOfKinds(std::initializer_list<int> boosters, int quantity) {
    std::map<int, int> quantities;
    for (int booster : boosters)
        if (quantity > 0) quantities[booster] = quantity;
    return quantities;
}
std::map<int, int> BoostersOfAllKinds(int quantity) {
    std::map<int, int> quantities;
    for (int booster = 1; booster <= BoosterKindCount && quantity > 0; ++booster)
        quantities[booster] = quantity;
    return quantities;
}

// In the balance tables, the columns of the kits and those of the bundle list the boosters in different orders.
std::map<int, int> BoostersFromTable(const OneBasedArray<int, 8>& quantityByColumn,
                                     const std::array<int, 8>& boosterOfColumn) {
    std::map<int, int> quantities;
    for (size_t i = 0; i < boosterOfColumn.size(); ++i)
        if (int quantity = quantityByColumn.values[i]; quantity > 0)
            quantities[boosterOfColumn[i]] = quantity;
    return quantities;
}

// A basket is a combo pack: COMBO_PACK1 is basket 1.
std::map<int, int> BoostersInBasket(int basket) {
    int quantity = GameSetting.Cb_BoostX[basket];
    if (basket == 1) return BoostersOfKinds({7, 8, 9}, quantity);  // those for a level that is nearly lost
    if (basket == 2) return BoostersOfKinds({1, 2, 3, 4, 5, 6}, quantity);  // all others
    if (basket == 3) return BoostersOfKinds({1, 2, 3, 4, 5, 6, 7, 8}, quantity);
    return BoostersOfAllKinds(quantity);
}

// The booster that would have helped the player in the last lost level. GameLost stores the
// HelperPack that contains it.
int HelpfulBooster() {
    constexpr int boosterOfPack[]{1, 2, 3, 5};
    return boosterOfPack[std::clamp<int>(Storage().GetInt(HelperPackKindKey), NoBurnPack, PatiencePack) - 1];
}
}  // namespace

const PackInfo& PackInfoOf(PACK_IAP pack) { return PackInfos[static_cast<size_t>(pack)]; }
bool WasBought(PACK_IAP pack) {
    return PackInfoOf(pack).boughtKey && Storage().HasKey(PackInfoOf(pack).boughtKey);
}

Reward ContentsOf(PACK_IAP pack) {
    const ShopSetting& shop = GameSetting;
    // GemsPackSales includes the bonus gems, GemsPack doesn't.
    if (IsGemPack(pack)) return {.gems = shop.GemsPackSales[NumberInKind(pack, GEMS_PACK1)]};
    switch (pack) {
        case STARTERPACK:
            return {.coins = shop.CoinStarterPack,
                    .gems = shop.GemStarterPack,
                    .boosters = BoostersOfAllKinds(shop.QuantityBootSP)};
        case SPECIAL_OFFER:
            return {.coins = shop.CoinSpecialOffer,
                    .gems = shop.GemSpecialOffer,
                    .boosters = BoostersOfAllKinds(shop.QuantityBootSO)};
        case STARTERKIT1:
        case STARTERKIT2: {
            const StarterKit& kit = shop.P[NumberInKind(pack, STARTERKIT1)];
            return {.coins = kit.Coin,
                    .gems = kit.Gem,
                    .boosters = BoostersFromTable(kit.Boost, {1, 2, 3, 7, 4, 5, 6, 8})};
        }
        case BUNDLE1:
            return {.gems = shop.B[1].Gem,
                    .boosters = BoostersFromTable(shop.B[1].Boost, {1, 2, 3, 4, 5, 6, 8, 7})};
        case HELPERPACK:
            return {.gems = shop.GemHelperPack,
                    .boosters = BoostersOfKinds({HelpfulBooster()}, shop.BoostHelperPack)};
        case PIGGY_BANK: return {.gems = std::max(PiggyBank::Gems(), shop.GemPiggyMin)};
        default: break;  // the other packs are baskets
    }
    int basket = NumberInKind(pack, COMBO_PACK1);
    constexpr int GemPacks = 6;  // they come before the baskets in these two tables
    return {.coins = shop.CoinsPack[GemPacks + basket],
            .gems = shop.GemsPack[GemPacks + basket],
            .boosters = BoostersInBasket(basket)};
}

int GemsWithoutBonus(PACK_IAP pack) {
    return IsGemPack(pack) ? GameSetting.GemsPack[NumberInKind(pack, GEMS_PACK1)] : 0;
}
int BonusPercent(PACK_IAP pack) {
    return IsGemPack(pack) ? GameSetting.GemsPackSalesOff[NumberInKind(pack, GEMS_PACK1)] : 0;
}

std::span<const Product> Products() {
    using enum Product::PriceLevel;
    static auto& c = GameConstan;
    static auto& prices = GameConstan.localPricePack;
    // The last three columns are for analytics, which counts baskets 2, 3 and 4 as the same item.
    static const Product products[]{
        {GEMS_PACK1, Full, c.IAP_10_GEMS, prices[1], "gems_pack_0", "iap_10_gems", 0.99},
        {GEMS_PACK2, Full, c.IAP_35_GEMS, prices[2], "gems_pack_1", "iap_35_gems", 1.99},
        {GEMS_PACK3, Full, c.IAP_125_GEMS, prices[3], "gems_pack_2", "iap_125_gems", 4.99},
        {GEMS_PACK4, Full, c.IAP_300_GEMS, prices[4], "gems_pack_3", "iap_300_gems", 6.99},
        {GEMS_PACK5, Full, c.IAP_1000_GEMS, prices[5], "gems_pack_4", "iap_1000_gems", 9.99},
        {GEMS_PACK6, Full, c.IAP_2500_GEMS, prices[6], "gems_pack_5", "iap_2500_gems", 19.99},
        {COMBO_PACK1, Full, c.IAP_COMBO[1], prices[7], "gems_pack_6", "iap_bonus_gems", 30.99},
        {COMBO_PACK2, Full, c.IAP_COMBO[2], prices[8], "gems_pack_8", "iap_chef_combo_pack", 9.99},
        {COMBO_PACK3, Full, c.IAP_COMBO[3], prices[9], "gems_pack_8", "iap_chef_combo_pack", 9.99},
        {COMBO_PACK4, Full, c.IAP_COMBO[4], prices[10], "gems_pack_8", "iap_chef_combo_pack", 9.99},
        {COMBO_PACK5, Full, c.IAP_COMBO[5], prices[23], "gems_pack_11", "iap_chef_combo_pack", 49.99},
        {COMBO_PACK6, Full, c.IAP_COMBO[6], prices[24], "gems_pack_12", "iap_chef_combo_pack", 99.99},
        {STARTERPACK, Full, c.IAP_STARTERPARK, prices[11], "IAP_STARTERPARK", nullptr, 4.99},
        {STARTERPACK, Reduced, c.IAP_STARTERPARK_SALESOFF, prices[12], "IAP_STARTERPARK", nullptr, 4.99},
        {SPECIAL_OFFER, Full, c.IAP_SPECIAL_OFFER, prices[13], "IAP_SPECIAL_OFFER", nullptr, 2.99},
        {SPECIAL_OFFER, Reduced, c.IAP_SPECIAL_OFFER_SALEOFF, prices[14], "IAP_SPECIAL_OFFER", nullptr, 2.99},
        {STARTERKIT1, Full, c.IAP_StarterKit1, prices[18], "BuyStarterKitPack1", nullptr, 4.99},
        {STARTERKIT1, Reduced, c.IAP_StarterKit1_Sale, prices[19], "BuyStarterKitPack1", nullptr, 4.99},
        {STARTERKIT2, Full, c.IAP_StarterKit2, prices[20], "BuyStarterKitPack2", nullptr, 4.99},
        {STARTERKIT2, Reduced, c.IAP_StarterKit2_Sale, prices[21], "BuyStarterKitPack2", nullptr, 4.99},
        // IAP_Bundle1_Sale is the full-price product, and IAP_Bundle1 a reduced one, despite their names.
        {BUNDLE1, Full, c.IAP_Bundle1_Sale, prices[16], "BuyBundle1", nullptr, 4.99},
        {BUNDLE1, Reduced, c.IAP_LimatedSale, prices[17], "BuyBundle1", nullptr, 1.99},
        {BUNDLE1, ReducedForType1, c.IAP_Bundle1, prices[15], "BuyBundle1", nullptr, 4.99},
        {HELPERPACK, Full, c.IAP_HELPER_PACK, prices[22], "BuyHelperPack", nullptr, 4.99},
        {PIGGY_BANK, Full, c.IAP_PiggyBank, c.localPricePiggy, nullptr, nullptr, 0},
    };
    return products;
}

const Product* FindProduct(const std::string& id) {
    auto found = std::ranges::find_if(Products(), [&](const Product& product) { return product.id == id; });
    return id.empty() || found == Products().end() ? nullptr : &*found;
}

const Product& ProductOf(PACK_IAP pack, bool reduced) {
    // Players of type 1 get the bundle at another reduced price, see Product::PriceLevel.
    bool isType1 = reduced && pack == BUNDLE1 && Storage().GetInt("TypeUser") == 1;
    auto priceLevel = isType1 ? Product::ReducedForType1 : reduced ? Product::Reduced : Product::Full;
    const Product* full = nullptr;
    for (const Product& product : Products()) {
        if (product.pack != pack) continue;
        if (product.priceLevel == priceLevel) return product;
        if (product.priceLevel == Product::Full) full = &product;
    }
    return *full;  // every pack has a product with the full price
}
