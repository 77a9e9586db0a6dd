// The dishes of all restaurants and their prices. A dish costs the sum of what its ingredients cost at the player's
// upgrade levels.
#pragma once
#include <array>
#include <span>

struct Dish {
    int restaurant;
    int id;  // used in the guests' orders; unique within a restaurant; negative for half-finished dishes
    std::array<int, 4> ingredients{};  // item numbers, see Items.h; 0: none
    int achievement = 0;               // the achievement that counts how often it is sold; 0: none
};

inline constexpr int DrinkId = 1;  // id of the drink in every restaurant

std::span<const Dish> Dishes();                  // built from content/balance/kitchens.txt
const Dish* FindDish(int restaurant, int dish);  // logs an error and returns null for an unknown dish

int PriceOfDish(int restaurant, int dish);  // coins; twice as many with the double-coins booster
int RecordSale(int restaurant, int dish);  // counts the dish for its achievement; returns the price but pays nothing
