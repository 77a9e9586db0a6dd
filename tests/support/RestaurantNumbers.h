// The restaurants' numbers, as in state/Restaurants.h.
#pragma once

inline constexpr int DonutShop = 1, BreakfastHouse = 2, BurgerTerrace = 3;   // world 1
inline constexpr int SeafoodKitchen = 4, CakeKitchen = 5, GrillKitchen = 6;  // world 2
inline constexpr int BbqGarden = 7, ChickenKitchen = 8, PizzaKitchen = 9;    // world 3
