// Everything that can be upgraded: stations, ingredients and decorations of all restaurants, with the player's level
// of each. The values of an item at a level are read from the configuration tables each time, so no copy can be out
// of date. `product` numbers start again in each restaurant.
#pragma once
#include <set>
#include <span>
#include <string_view>

enum class ItemKind { Machine, Pan, Food, Decoration };

struct Item {
    ItemKind kind;
    int restaurant;
    int product;                 // 0: not in the tables, so its level changes nothing
    std::string_view level;      // key of its level; "": always at level 1
    std::string_view name{};     // a text key; "": no card on the upgrade screen
    std::string_view picture{};  // one of the restaurant's stations, unless it names another folder
    std::string_view value{};    // key of its seconds, its price or its bonus
    std::string_view burning{};  // for a pan: key of the seconds until the food burns
};

extern const std::span<const Item> Items;
const Item* FindItem(int product, int restaurant);  // null for an unknown one
const Item* FindItem(int product);                  // in the current restaurant, as always when none is given

inline constexpr int UpgradesUnlockLevel = 5;  // the level of the donut shop that introduces upgrades

int UpgradeLevel(std::string_view key);  // "Pan_Donut_Up": 1 to 3
int UpgradeLevel(int product, int restaurant);
int UpgradeLevel(int product);
void RaiseUpgradeLevel(int product);  // a purchase; decorations go straight to level 3
std::set<int> TakeJustUpgraded();  // returns and clears the products bought since the restaurant's last level

float CookTime(int product);  // seconds, with the boosters that are active
float BurnTime(int product);
int ItemPrice(int product, int restaurant);  // coins, or the bonus of a decoration

// Called before a level starts: writes the values of the restaurant's items to the store, and the bonuses of the
// donut shop's decorations to Common.
void LoadFoodPrice();
