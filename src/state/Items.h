// Everything that can be upgraded: stations, ingredients and decorations of all restaurants, with the
// player's level of each. What an item does at a level stands in the configuration tables and is read there
// each time, so no copy of it can be out of date. `product` counts anew in each restaurant.
#pragma once
#include <set>
#include <span>
#include <string_view>

enum class ItemKind { Machine, Pan, Food, Decoration };

struct Item {
    ItemKind kind;
    int restaurant;              // 0: of none that is open
    int product;                 // 0: in no table, its level changes nothing
    std::string_view level;      // key of its level; "" stays at level 1
    std::string_view name{};     // the term; "" has no card on the upgrade screen
    std::string_view picture{};  // among the stations of its restaurant, unless it names another folder
    std::string_view value{};    // key of its seconds, its price or its bonus
    std::string_view burning{};  // of a pan: key of the seconds until it burns
};

extern const std::span<const Item> Items;
const Item* FindItem(int product, int restaurant);  // none for an unknown one
const Item* FindItem(int product);                  // without a restaurant it is always the current one

inline constexpr int UpgradesFrom = 5;  // the level of the donut shop that teaches them

int UpgradeLevel(std::string_view key);  // "Pan_Donut_Up": 1 to 3
int UpgradeLevel(int product, int restaurant);
int UpgradeLevel(int product);
void RaiseUpgradeLevel(int product);  // a purchase; decorations go straight to level 3
std::set<int> TakeJustUpgraded();  // products bought since the restaurant's last level; asked once they are forgotten

float CookTime(int product);  // seconds, under the boosters that work now
float BurnTime(int product);
int ItemPrice(int product, int restaurant);  // coins; of a decoration its bonus

// When a level is about to start: notes the values of all items of the restaurant in the store, and in Common
// what the donut shop's decorations give.
void LoadFoodPrice();
