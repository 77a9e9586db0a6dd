// The dishes of all restaurants and what guests pay for them: the sum of their parts at the player's upgrade
// levels.
#pragma once
#include <array>
#include <span>

struct Dish {
    int restaurant;
    int id;  // as guests order it; counted anew in each restaurant. Below 0: only half made
    std::array<int, 4> products{};  // its parts by their numbers in Items.h, 0 none
    int achievement = 0;            // the kind that counts it
};

inline constexpr int Drink = 1;  // the dish that is drunk, in every restaurant

std::span<const Dish> Dishes();                  // as content/balance/kitchens.txt has them
const Dish* FindDish(int restaurant, int dish);  // none, and an error in the log, for an unknown one

int PriceOfDish(int restaurant, int dish);  // coins, doubled under the double-price booster
int SellDish(int restaurant, int dish);     // the same, and counts the dish for its achievement
