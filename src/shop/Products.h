// What the player can buy for money. A pack is what they get; a product is an entry in the app store that sells
// a pack at a certain price. The card that advertises a pack (PackCard) and the purchase both use ContentsOf, so the
// player always gets what the card promised.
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
    COMBO_PACK1,  // baskets of coins, gems and boosters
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
    const char* picture;              // shown on the pack's card if there is room
    const char* boughtKey = nullptr;  // storage key set by the purchase; null if the pack can be bought again
};
const PackInfo& PackInfoOf(PACK_IAP pack);
bool WasBought(PACK_IAP pack);  // also true for a piggy bank that has expired

// The piggy bank and the helper pack change with what the player has done; other packs always hold the same.
Reward ContentsOf(PACK_IAP pack);
// Gem packs contain some bonus gems. For all other packs, both functions return 0.
int BonusPercent(PACK_IAP pack);
int GemsWithoutBonus(PACK_IAP pack);  // cards show this number struck through

struct Product {
    // The bundle has a third price: if the storage key "TypeUser" is 1, ReducedForType1 replaces Reduced. The game
    // itself never writes that key.
    enum PriceLevel { Full, Reduced, ReducedForType1 };

    PACK_IAP pack;
    PriceLevel priceLevel;
    // References to fields of GameConstan, which only get their values when the balance tables are loaded.
    const std::string& id;    // in the app store
    const int& roundedPrice;  // for analytics and the total that the player has spent

    // For the analytics event of a purchase. If `analyticsItem` is null, the event isn't sent; if `analyticsName` is
    // null, the event contains `id` instead.
    const char *analyticsItem, *analyticsName;
    float analyticsPrice;  // with decimals, such as 1.99
};
std::span<const Product> Products();
const Product* FindProduct(const std::string& id);  // null if there is none
// `reduced` asks for the product with the reduced price. A pack that is never reduced has only one product.
const Product& ProductOf(PACK_IAP pack, bool reduced = false);
