// The dishes of all restaurants and their prices: the sum of the ingredients at the player's upgrade levels.
#pragma once
#include <array>
#include <span>

struct Dish {
    int restaurant;
    int id;  // as guests order it; starts again in each restaurant. Negative: half-finished
    std::array<int, 4> products{};  // its ingredients, numbered as in Items.h; 0: none
    int achievement = 0;            // the achievement that counts it; 0: none
};

inline constexpr int Drink = 1;  // the drink has this id in every restaurant

std::span<const Dish> Dishes();                  // built from content/balance/kitchens.txt
const Dish* FindDish(int restaurant, int dish);  // null, with an error in the log, for an unknown one

int PriceOfDish(int restaurant, int dish);  // coins; doubled with the double-price booster
int SellDish(int restaurant, int dish);     // returns the price and counts the dish for its achievement
