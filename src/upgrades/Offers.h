// What a restaurant has to improve: for each station, ingredient and decoration what it gives now and after the next step,
// what that step costs, and which one to take first. Read anew each time from the tables and the player's levels.
#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

struct Item;

struct Gain {
    std::string_view term;  // "Cooking time"
    std::string_view sign;  // its picture
    int now = 0, next = 0;  // of an item that is full: the end of its last step
    bool isTime = false;    // seconds
};

struct Offer {
    enum class State { Locked, Open, Full };

    const Item* item;
    State state;
    int level;             // 1 to 3
    int from;              // level of the world that opens it
    bool forSale = false;  // the next step can be bought
    int coins = 0, gems = 0;
    int advice = 0;         // a lower one comes first; 0 is never advised
    std::string name{};     // in the table
    std::string picture{};  // its look after the next step
    std::vector<Gain> gains{};
};

std::string PictureOf(const Item& item, int level);
std::vector<Offer> OffersOf(int restaurant);
std::vector<Offer> OffersOf();                           // of the current one
const Offer* Advised(const std::vector<Offer>& offers);  // none if nothing should be bought now

struct Purchases {
    int made = 0, all = 0;
};
Purchases PurchasesOf(const std::vector<Offer>& offers);

// The donut shop keeps its upgrades for the lesson of level 5; all others have them from their first level on.
bool HasUpgrades(int restaurant, int level);
bool IsAnythingToUpgrade(int restaurant);  // that is open; in the donut shop only after the lesson

// In the donut shop, unless the player made his first upgrade without it.
bool IsUpgradeLessonDue();

// Buys the next step of an item of the current restaurant. `bought` is called once it is paid, be it with gems.
void Buy(const Offer& offer, const std::function<void()>& bought);
