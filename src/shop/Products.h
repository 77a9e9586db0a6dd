// What is sold for money. A pack is what the player gets; a product is one price of it in the store. Cards, purchase and parcel
// all ask ContentsOf, so that a card promises what it gives.
#pragma once
#include <span>
#include <string>
#include <string_view>

#include "app/OwedPrizes.h"

enum class PACK_IAP {
    GEMS_PACK1,
    GEMS_PACK2,
    GEMS_PACK3,
    GEMS_PACK4,
    GEMS_PACK5,
    GEMS_PACK6,
    COMBO_PACK1,  // the baskets
    COMBO_PACK2,
    COMBO_PACK3,
    COMBO_PACK4,
    COMBO_PACK5,
    COMBO_PACK6,
    STARTERPACK,
    SPECIAL_OFFER,
    STARTERKIT1,
    STARTERKIT2,
    BUNDLE1,  // of the day
    HELPERPACK,
    PIGGY_BANK,
};
std::span<const std::string_view> NamesOf(PACK_IAP);

struct PackKind {
    PACK_IAP pack;
    const char* name;              // term
    const char* picture;           // of the pack where nothing else shows it
    const char* bought = nullptr;  // stored once it was bought; the others can be bought again and again
};
const PackKind& KindOf(PACK_IAP pack);
bool WasBought(PACK_IAP pack);

Prize ContentsOf(PACK_IAP pack);  // now: some depend on what the player did
int GemsBefore(PACK_IAP pack);    // struck out on the card: without the extra percent; 0 if there is none
int ExtraPercent(PACK_IAP pack);

struct Product {
    enum Price { Full, Reduced, ReducedForMarked };

    PACK_IAP pack;
    Price price;
    const std::string& id;  // in the store
    const int& ownPrice;    // in whole units of money, whatever the store asks

    // For the statistics. Without a name they are told the id.
    const char *item, *itemName;
    float itemPrice;
};
std::span<const Product> Products();
const Product* FindProduct(const std::string& id);
const Product& ProductOf(PACK_IAP pack, bool reduced = false);  // the full one if it is never reduced
