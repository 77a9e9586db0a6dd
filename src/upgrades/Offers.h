// The upgrades of a restaurant: for each station, ingredient and decoration its values now and after the next upgrade, the
// price, and which one to buy first. Read anew on each call from the tables and the player's levels.
#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

struct Item;

struct Gain {
    std::string_view term;  // "Cooking time"
    std::string_view sign;  // the picture beside it
    int now = 0, next = 0;  // of a fully upgraded item: before and after its last upgrade
    bool isTime = false;    // seconds
};

struct Offer {
    enum class State { Locked, Open, Full };

    const Item* item;
    State state;
    int level;             // 1 to 3
    int from;              // level of the world that unlocks it
    bool forSale = false;  // the next upgrade can be bought
    int coins = 0, gems = 0;
    int advice = 0;         // the lowest is recommended first; 0 never
    std::string name{};     // as in the table
    std::string picture{};  // its look after the next upgrade
    std::vector<Gain> gains{};
};

std::string PictureOf(const Item& item, int level);
std::vector<Offer> OffersOf(int restaurant);
std::vector<Offer> OffersOf();                           // of the current restaurant
const Offer* Advised(const std::vector<Offer>& offers);  // null if nothing should be bought now

struct Purchases {
    int made = 0, all = 0;
};
Purchases PurchasesOf(const std::vector<Offer>& offers);

// The donut shop has no upgrades before the lesson in level 5; all other restaurants have them from their first level on.
bool HasUpgrades(int restaurant, int level);
bool IsAnythingToUpgrade(int restaurant);  // can any upgrade be bought? In the donut shop only after the lesson

// True in the donut shop, unless the player has already made his first upgrade without the lesson.
bool IsUpgradeLessonDue();

// Buys the next upgrade of an item in the current restaurant. Calls `bought` once it is paid, even if gems cover missing coins.
void Buy(const Offer& offer, const std::function<void()>& bought);
