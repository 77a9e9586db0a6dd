// The upgrades of a restaurant: for each station, ingredient and decoration its values now and after the next upgrade, the
// price, and which one to buy first. Read anew on each call from the tables and the player's levels.
#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

struct Item;

struct StatChange {
    std::string_view textKey;  // "Cooking time"
    std::string_view icon;     // the picture beside it
    int now = 0, next = 0;     // of a fully upgraded item: before and after its last upgrade
    bool isTime = false;       // seconds
};

struct ItemUpgrade {
    enum class State { Locked, Open, Full };

    const Item* item;
    State state;
    int level;             // 1 to 3
    int unlockLevel;       // level of the world that unlocks it
    bool forSale = false;  // the next upgrade can be bought
    int coins = 0, gems = 0;
    int priority = 0;       // the lowest is recommended first; 0 never
    std::string name{};     // as in the table
    std::string picture{};  // its look after the next upgrade
    std::vector<StatChange> changes{};
};

std::string PictureOf(const Item& item, int level);
std::vector<ItemUpgrade> UpgradesOf(int restaurant);
std::vector<ItemUpgrade> UpgradesOf();                                            // of the current restaurant
const ItemUpgrade* RecommendedUpgrade(const std::vector<ItemUpgrade>& upgrades);  // null if nothing should be bought now

struct UpgradeProgress {
    int made = 0, all = 0;
};
UpgradeProgress ProgressOf(const std::vector<ItemUpgrade>& upgrades);

// The donut shop has no upgrades before the tutorial in level 5; all other restaurants have them from their first level on.
bool HasUpgrades(int restaurant, int level);
bool IsAnythingToUpgrade(int restaurant);  // can any upgrade be bought? In the donut shop only after the tutorial

// True in the donut shop, unless the player has already made his first upgrade without the tutorial.
bool IsUpgradeTutorialDue();

// Buys the next upgrade of an item in the current restaurant. Calls `boughtKey` once it is paid, even if gems cover missing coins.
void BuyUpgrade(const ItemUpgrade& upgrade, const std::function<void()>& bought);
