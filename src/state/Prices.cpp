#include "state/Prices.h"

#include "platform/base/Log.h"
#include "state/Achievements.h"
#include "state/Items.h"

namespace {
constexpr Dish Dishes[] = {
    // 3 donut, 4 juice, 5 pink and 6 brown icing, 7 and 8 sprinkles
    {1, 1, {4}},
    {1, 2, {3}, 9},
    {1, 3, {3, 5}, 9},
    {1, 4, {3, 5, 7}, 9},
    {1, 5, {3, 6}, 9},
    {1, 6, {3, 6, 8}, 9},
    // 5 egg, 6 toast, 7 bacon, 8 pancakes, 9 syrup, 10 berries, 11 juice, 12 croissant, 13 cream
    {2, 1, {11}},
    {2, 2, {5}, 15},
    {2, 3, {5, 6}, 15},
    {2, 4, {5, 7}, 15},
    {2, 5, {5, 6, 7}, 15},
    {2, 6, {8}, 14},
    {2, 7, {8, 9}, 14},
    {2, 8, {8, 9, 10}, 14},
    {2, 9, {12}},
    {2, 10, {13}},
    // 5 bun, 6 patty, 7 lettuce, 8 tomato, 9 hot dog bun, 10 sausage, 11 ketchup, 12 coffee, 13 fries, 14
    // cupcake
    {3, 1, {12}},
    {3, 2, {5, 6}, 11},
    {3, 3, {5, 6, 7}, 11},
    {3, 4, {5, 6, 8}, 11},
    {3, 5, {5, 6, 7, 8}, 11},
    {3, 6, {9, 10}, 12},
    {3, 7, {9, 10, 11}, 12},
    {3, 8, {13}},
    {3, 9, {14}},
    {3, 10, {14}},
    // 5 fish, 6 vegetables, 7, 14 sauces, 8 lobster, 9 lemon salad, 10, 15 herbs, 11 cola, 12 soup, 13 toast
    {4, 1, {11}},
    {4, 2, {5}, 26},
    {4, 3, {5, 6}, 26},
    {4, 4, {5, 6, 7}, 26},
    {4, 5, {8}, 27},
    {4, 6, {8, 9}, 27},
    {4, 7, {8, 9, 10}, 27},
    {4, 8, {12}},
    {4, 9, {13}},
    {4, 10, {5, 6, 14}, 26},
    {4, 11, {8, 9, 15}, 27},
    // 3, 4, 5 chocolate, 6 grapes, 7 strawberries, 8 cherries, 9 juice, 10, 11, 12 cakes, 13, 14, 15 ices
    {5, 1, {9}},
    {5, 2, {10, 3}, 29},
    {5, 3, {10, 3, 6}, 29},
    {5, 4, {10, 3, 8}, 29},
    {5, 5, {10, 3, 7}, 29},
    {5, 6, {11, 4}, 29},
    {5, 7, {11, 4, 6}, 29},
    {5, 8, {11, 4, 8}, 29},
    {5, 9, {11, 4, 7}, 29},
    {5, 10, {12, 5}, 29},
    {5, 11, {12, 5, 6}, 29},
    {5, 12, {12, 5, 8}, 29},
    {5, 13, {12, 5, 7}, 29},
    {5, 14, {13}},
    {5, 15, {14}},
    {5, 16, {15}},
    // 5 fish, 6 beef, 7 onions, 8 vegetables, 9 potatoes, 10 lemonade, 11 soup, 12, 13, 14 cakes
    {6, 1, {10}},
    {6, 2, {5}, 31},
    {6, 3, {5, 7}, 31},
    {6, 4, {5, 8}, 31},
    {6, 5, {5, 9}, 31},
    {6, 6, {5, 7, 8}, 31},
    {6, 7, {5, 7, 9}, 31},
    {6, 8, {5, 8, 9}, 31},
    {6, 9, {6}, 32},
    {6, 10, {6, 7}, 32},
    {6, 11, {6, 8}, 32},
    {6, 12, {6, 9}, 32},
    {6, 13, {6, 7, 8}, 32},
    {6, 14, {6, 7, 9}, 32},
    {6, 15, {6, 8, 9}, 32},
    {6, 16, {11}},
    {6, 17, {12}},
    {6, 18, {13}},
    {6, 19, {14}},
    // 5 shrimp, 6 cucumber, 7 lemon, 8 chili, 9 meat, 10 corn, 11 cheese, 12 soup, 13 ginger ale, 14
    // cheesecake
    {7, 1, {13}},
    {7, 2, {5}, 18},
    {7, 3, {5, 6}, 18},
    {7, 4, {5, 7}, 18},
    {7, 5, {5, 7, 6}, 18},
    {7, 6, {9}, 17},
    {7, 7, {9, 10}, 17},
    {7, 8, {9, 10, 8}, 17},
    {7, 9, {9, 10, 11}, 17},
    {7, 10, {9, 10, 8, 11}, 17},
    {7, 11, {12}},
    {7, 12, {14}},
    // 6 lemonade, 7 drumsticks, 8 wings, 9 chili, 10 lemon, 11 sausage, 12 soup, 13 meatballs, 14 ice cake
    {8, 1, {6}},
    {8, 2, {7}, 20},
    {8, 3, {7, 9}, 20},
    {8, 4, {7, 10}, 20},
    {8, 5, {7, 9, 10}, 20},
    {8, 6, {8}, 20},
    {8, 7, {8, 9}, 20},
    {8, 8, {8, 10}, 20},
    {8, 9, {8, 9, 10}, 20},
    {8, 10, {12}, 21},
    {8, 11, {12, 11}, 21},
    {8, 12, {12, 13}, 21},
    {8, 13, {14}},
    // 6 dough, 7 tomato, 8 chili, 9 mushrooms, 10 cone, 11, 12, 13 ice cream, 14 cake, 15 lemonade
    {9, 1, {15}},
    {9, 2, {6, 7}, 23},
    {9, 3, {6, 7, 8}, 23},
    {9, 4, {6, 7, 8, 9}, 23},
    {9, 5, {10, 11}, 24},
    {9, 6, {10, 12}, 24},
    {9, 7, {10, 13}, 24},
    {9, 8, {14}},
};
}  // namespace

const Dish* FindDish(int restaurant, int dish) {
    for (const Dish& one : Dishes)
        if (one.restaurant == restaurant && one.id == dish) return &one;
    LogError("restaurant " + std::to_string(restaurant) + " has no dish " + std::to_string(dish));
    return nullptr;
}

int PriceOfDish(int restaurant, int dish) {
    const Dish* found = FindDish(restaurant, dish);
    if (!found) return 0;
    int price = 0;
    for (int product : found->products)
        if (product) price += ItemPrice(product, restaurant);
    return GameSetting.isNoPrice ? price * 2 : price;
}

int SellDish(int restaurant, int dish) {
    const Dish* found = FindDish(restaurant, dish);
    if (found && found->achievement) AddScoreAchiment(found->achievement);
    return PriceOfDish(restaurant, dish);
}
