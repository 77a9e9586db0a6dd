// Items are the stations, ingredients and decorations of all restaurants. The player can upgrade most of them. Their
// upgrade levels are read from local storage, and the values at a level from the configuration tables, each time
// they are needed. An item is identified by its restaurant and its number there.
#pragma once
#include <set>
#include <span>
#include <string_view>

enum class ItemKind { Machine, Pan, Food, Decoration };

struct Item {
    ItemKind kind;
    int restaurant;
    int number;  // from 1, as in the restaurant's upgrade table; 0: not in that table, so upgrades have no effect
    std::string_view levelKey;       // stored key of the upgrade level; "": always at level 1
    std::string_view nameTextKey{};  // text key; "": the item isn't on the upgrade screen
    std::string_view picture{};      // in the restaurant's folder "stations", unless it names another folder
    // Stored keys of values that this version of the game writes but never reads. Other versions need them.
    std::string_view valueKey{};     // the cooking time, price or bonus; "": it has none
    std::string_view burnTimeKey{};  // the seconds until cooked food burns
};

extern const std::span<const Item> Items;
const Item* FindItem(int itemNumber, int restaurant);  // logs an error and returns null for an unknown item
const Item* FindItem(int itemNumber);  // here and below, the default restaurant is the current one

inline constexpr int UpgradesUnlockLevel = 5;  // the level of the donut shop that introduces upgrades

int UpgradeLevel(std::string_view key);  // 1 to 3; the key is Item::levelKey, such as "Pan_Donut_Up"
int UpgradeLevel(int itemNumber, int restaurant);
int UpgradeLevel(int itemNumber);
void RaiseUpgradeLevel(const Item& item);  // by one; decorations go straight to level 3
std::set<int> TakeNewUpgrades();  // returns and clears the items upgraded since the last level in this restaurant

float CookSeconds(int itemNumber);              // including the effect of active boosters
float BurnSeconds(int itemNumber);              // from cooked to burnt
int ItemPrice(int itemNumber, int restaurant);  // coins it adds to a dish; a decoration's bonus

// Called before a level starts: writes the values of the restaurant's items to local storage and, in the donut shop,
// the bonuses of the decorations to Common.
void LoadFoodPrice();
