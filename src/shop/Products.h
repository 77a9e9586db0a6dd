// What the player can buy for money. A pack is what they get; a product is an entry in the app store that sells
// a pack at a certain price.
#pragma once
#include <span>
#include <string>
#include <string_view>

#include "app/PendingRewards.h"

enum class PACK_IAP {
    GEMS_PACK1,
    GEMS_PACK2,
    GEMS_PACK3,
    GEMS_PACK4,
    GEMS_PACK5,
    GEMS_PACK6,
    COMBO_PACK1,  // baskets of gems and boosters; the first four also contain coins
    COMBO_PACK2,
    COMBO_PACK3,
    COMBO_PACK4,
    COMBO_PACK5,
    COMBO_PACK6,
    STARTERPACK,
    SPECIAL_OFFER,
    STARTERKIT1,
    STARTERKIT2,
    BUNDLE1,     // bundle of the day
    HELPERPACK,  // gems, and boosters of the kind that would have helped in the last lost level
    PIGGY_BANK,
};
// The names of all packs as scene files write them, in order. The argument only selects the overload for this enum.
std::span<const std::string_view> NamesOf(PACK_IAP);

struct PackInfo {
    PACK_IAP pack;
    const char* nameTextKey;
    const char* picture;              // for cards that have a picture
    const char* boughtKey = nullptr;  // storage key that a purchase sets, if any
};
const PackInfo& PackInfoOf(PACK_IAP pack);
bool WasBought(PACK_IAP pack);  // always false without a `boughtKey`; also true for an expired piggy bank

// From the balance tables. The piggy bank and the helper pack also depend on what the player has done.
Reward ContentsOf(PACK_IAP pack);
// Gem packs contain some bonus gems. For all other packs, both functions return 0.
int BonusPercent(PACK_IAP pack);
int GemsWithoutBonus(PACK_IAP pack);  // cards show this number struck through

struct Product {
    // The bundle has a third price: if the storage key "TypeUser" is 1, ReducedForType1 replaces Reduced. Nothing
    // writes that key.
    enum PriceLevel { Full, Reduced, ReducedForType1 };

    PACK_IAP pack;
    PriceLevel priceLevel;
    // References to fields of GameConstan, which only get their values when the balance tables are loaded.
    const std::string& id;    // in the app store
    const int& roundedPrice;  // in dollars, for analytics and the total that the player has spent

    // For the analytics event of a purchase. If `analyticsItem` is null, the event isn't sent; if `analyticsName` is
    // null, the event contains `id` instead.
    const char *analyticsItem, *analyticsName;
    double analyticsPrice;  // not always the real price: 30.99 for COMBO_PACK1, which costs 4.99
};
std::span<const Product> Products();
const Product* FindProduct(const std::string& id);  // null if there is none
// `reduced` asks for the product with the reduced price. A pack that is never reduced has only one product.
const Product& ProductOf(PACK_IAP pack, bool reduced = false);
