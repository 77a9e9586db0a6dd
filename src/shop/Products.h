// What the player can buy for money. A pack is what they get; a product is an entry in the app store that sells
// a pack at a certain price. Cards and purchases both use ContentsOf, so the player always gets what the card
// promised.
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
    COMBO_PACK1,  // baskets
    COMBO_PACK2,
    COMBO_PACK3,
    COMBO_PACK4,
    COMBO_PACK5,
    COMBO_PACK6,
    STARTERPACK,
    SPECIAL_OFFER,
    STARTERKIT1,
    STARTERKIT2,
    BUNDLE1,  // bundle of the day
    HELPERPACK,
    PIGGY_BANK,
};
std::span<const std::string_view> NamesOf(PACK_IAP);  // as scene files write them

struct PackInfo {
    PACK_IAP pack;
    const char* name;                 // a text key
    const char* picture;              // for cards that have room for it
    const char* boughtKey = nullptr;  // stored once the pack is bought; null if it can be bought repeatedly
};
const PackInfo& PackInfoOf(PACK_IAP pack);
bool WasBought(PACK_IAP pack);

Reward ContentsOf(PACK_IAP pack);  // can change over time: some packs depend on what the player has done
int ExtraPercent(PACK_IAP pack);   // gems on top; 0 if there are none
int GemsBefore(PACK_IAP pack);     // the gems without the extra, shown struck through; 0 if there is no extra

struct Product {
    enum Price { Full, Reduced, ReducedForType1 };  // type 1: players whose stored "TypeUser" is 1

    PACK_IAP pack;
    Price price;
    const std::string& id;    // in the app store
    const int& roundedPrice;  // for analytics and the total that the player has spent

    // For analytics. The id replaces a missing name.
    const char *item, *itemName;
    float itemPrice;
};
std::span<const Product> Products();
const Product* FindProduct(const std::string& id);
const Product& ProductOf(PACK_IAP pack, bool reduced = false);  // the full price if the pack is never reduced
