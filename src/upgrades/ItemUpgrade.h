// The upgrades of a restaurant: for each station, ingredient and decoration its values now and after the next
// upgrade, the price, and which one to buy first. UpgradesOf() reads them again each time, from the tables and the
// player's data.
#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

struct Item;

struct StatChange {
    std::string_view textKey;  // of the name that players read, such as "Cooking time"
    std::string_view icon;
    int now = 0, next = 0;  // for a fully upgraded item: before and after its last upgrade
    bool isTime = false;    // the values are seconds
};

struct ItemUpgrade {
    enum class State { Locked, Unlocked, FullyUpgraded };

    const Item* item;
    State state;
    int level;                  // the item's current upgrade level: 1 (not upgraded) to 3
    int unlockLevel;            // the level on the map that unlocks the item
    bool forSale = false;       // unlocked and not fully upgraded, whether or not the player can afford it
    int coins = 0, gems = 0;    // price of the next upgrade
    int priority = 0;           // 1 is recommended first, 39 last; other numbers: never recommended
    std::string englishName{};  // for a stored key; players see the text of item->nameTextKey
    std::string picture{};      // how the item looks after the next upgrade
    std::vector<StatChange> changes{};
};

std::string PictureOf(const Item& item, int upgradeLevel);  // 1 to 3
std::vector<ItemUpgrade> UpgradesOf(int restaurant);
std::vector<ItemUpgrade> UpgradesOf();                                            // of the current restaurant
const ItemUpgrade* RecommendedUpgrade(const std::vector<ItemUpgrade>& upgrades);  // null if there is none

struct UpgradeProgress {  // how many upgrades the player has bought, and how many there are
    int bought = 0, total = 0;
};
UpgradeProgress ProgressOf(const std::vector<ItemUpgrade>& upgrades);

// Whether the player can open the upgrade screen. In the donut shop, this needs level 5 or the completed upgrade
// tutorial; elsewhere, it is always possible. `level` is a level on the map, not an upgrade level.
bool AreUpgradesUnlocked(int restaurant, int level);
// Whether any upgrade is for sale, at whatever price. Always false in the donut shop while its upgrade tutorial
// is due.
bool HasUpgradesForSale(int restaurant);

// True in the donut shop until the player has completed the upgrade tutorial, or bought the upgrade that it is
// about.
bool IsUpgradeTutorialDue();

// Buys the next upgrade of an item. If the player has too few coins, Pay() offers to cover the rest in gems, so
// `onBought` may be called much later, or never.
void BuyUpgrade(const ItemUpgrade& upgrade, const std::function<void()>& onBought);
