/*
 * Reads the dishes from dishes.json at the first request and prices them by adding up ItemPrice
 * over their ingredients. RecordSale uses the same price and also counts the sale. A dish that
 * isn't in the table is logged and costs 0.
 */
#include "state/Prices.h"

#include <algorithm>
#include <string>
#include <vector>

#include "platform/base/Files.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "state/Achievements.h"
#include "state/GameSetting.h"
#include "state/Items.h"

std::span<const Dish> Dishes() {
    // Filled once and never changed afterwards, so the pointers from FindDish stay valid.
    static const std::vector<Dish> all = [] {
        auto text = ReadFile(TheDevice().AssetFolder() / "dishes.json");
        if (!text) LogError("cannot read the table of dishes, dishes.json");
        // Without the file the table is empty, and every later lookup logs an unknown dish.
        const Json table = Json::Parse(text.value_or("[]"));
        auto number = [](const Json& value) { return static_cast<int>(value.Int()); };
        std::vector<Dish> dishes;
        for (const Json& row : table.Items()) {
            // A row may list at most four products, one for each slot; unused slots stay 0.
            Dish dish{number(row["restaurant"]), number(row["id"]), {}, number(row["achievement"])};
            // "products" holds the item numbers of the ingredients.
            std::ranges::transform(row["products"].Items(), dish.ingredients.begin(), number);
            dishes.push_back(dish);
        }
        return dishes;
    }();
    return all;
}

const Dish* FindDish(int restaurant, int dish) {
    for (const Dish& candidate : Dishes())
        if (candidate.restaurant == restaurant && candidate.id == dish) return &candidate;
    LogError("restaurant " + std::to_string(restaurant) + " has no dish " + std::to_string(dish));
    return nullptr;
}

int PriceOfDish(int restaurant, int dish) {
    const Dish* found = FindDish(restaurant, dish);
    if (!found) return 0;
    int price = 0;
    for (int ingredient : found->ingredients)
        if (ingredient != 0) price += ItemPrice(ingredient, restaurant);  // 0: no ingredient in this slot
    // The booster doubles the sum: ingredients at 5 and 7 coins make 12, or 24 with it.
    return GameSetting.DoubleCoins() ? price * 2 : price;
}

// Gives the player no coins yet: guests pay only after their last dish.
int RecordSale(int restaurant, int dish) {
    const Dish* found = FindDish(restaurant, dish);
    if (found && found->achievement) AddScoreAchiment(found->achievement);
    return PriceOfDish(restaurant, dish);
}
