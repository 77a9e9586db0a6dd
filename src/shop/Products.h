// What is sold for money. A pack is what the player gets; a product is one price of a pack in the store. Cards, purchases
// and parcels all use ContentsOf, so a card always promises what the player gets.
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
std::span<const std::string_view> NamesOf(PACK_IAP);

struct PackKind {
    PACK_IAP pack;
    const char* name;                 // a text key
    const char* picture;              // for cards that have room for one
    const char* boughtKey = nullptr;  // stored once the pack is bought; null if it can be bought repeatedly
};
const PackKind& KindOf(PACK_IAP pack);
bool WasBought(PACK_IAP pack);

Reward ContentsOf(PACK_IAP pack);  // at present: some packs depend on what the player has done
int GemsBefore(PACK_IAP pack);  // shown struck through: the gems without the extra percentage; 0 if there is none
int ExtraPercent(PACK_IAP pack);

struct Product {
    enum Price { Full, Reduced, ReducedForFlagged };

    PACK_IAP pack;
    Price price;
    const std::string& id;  // in the store
    const int& ownPrice;    // in whole units of money, whatever the store charges

    // For analytics. The id takes the place of a missing name.
    const char *item, *itemName;
    float itemPrice;
};
std::span<const Product> Products();
const Product* FindProduct(const std::string& id);
const Product& ProductOf(PACK_IAP pack, bool reduced = false);  // the full price if the pack is never reduced
