#include "kitchen/Dishes.h"

#include "platform/draw/Picture.h"
#include "state/Items.h"
#include "state/Prices.h"
#include "state/Restaurants.h"

namespace {
// What stands on a donut beside its icing, back to front. The icing follows the donut's level, the rest that of its own
// item, so that sprinkles of another level can be seen.
std::vector<std::string> Donut(int donut, int topping, bool pink, bool sprinkles) {
    std::vector<std::string> layers;
    if (donut == 3) layers.push_back("gold-doily");
    layers.push_back("donut-fried");
    if (donut >= 2) layers.push_back(pink ? "rim-pink" : "rim-choc");
    layers.push_back(pink ? "icing-pink" : "icing-choc");
    if (sprinkles) layers.push_back(pink ? "sprinkles" : "sprinkles-white");
    if (topping == 3) layers.insert(layers.end(), {"cream-swirl", pink ? "berry" : "cookie"});
    return layers;
}
}

std::vector<std::string> PicturesOfDish(int restaurant, int dish) {
    const Restaurant* place = FindRestaurant(restaurant);
    const Dish* recipe = FindDish(restaurant, dish);
    if (!place || !recipe) return {};
    std::string folder = std::string(place->theme) + "/dishes/";
    int level = UpgradeLevel(recipe->products[0], restaurant), last = level;
    for (int product : recipe->products)
        if (product) last = UpgradeLevel(product, restaurant);
    if (restaurant == 1 && (dish == 4 || dish == 6) && last != level) {
        std::vector<std::string> pictures;
        for (auto& layer : Donut(level, last, dish == 4, true)) pictures.push_back(folder + "layer-" + layer);
        return pictures;
    }
    std::string name = folder + "dish-" + std::to_string(dish);
    return {Picture::TryFind(name + "-lv" + std::to_string(level)) ? name + "-lv" + std::to_string(level) : name};
}
