#include "kitchen/Dishes.h"

#include <algorithm>
#include <set>

#include "platform/draw/Picture.h"
#include "state/Items.h"
#include "state/Prices.h"
#include "state/Restaurants.h"

namespace {
// The layers that ingredients add to the picture of a dish, back to front. Dishes without layers have a single
// picture, at the upgrade level of their first ingredient. {1, 5, "layer-rim-pink", 3, 2} means: in restaurant 1,
// ingredient 5 adds a pink rim, drawn at the upgrade level of item 3 and only from level 2 on.
struct Layer {
    int restaurant;
    int item;             // the ingredient that adds it; below 0: the id of a half-made dish
    const char* picture;  // "": adds no layer, only sets the level of the whole dish
    int levelItem;        // the item whose level picks the picture; 0: the picture is the same at all levels
    int minLevel = 1;     // below this level it is left out
    float height = 0;     // in a stack: later layers are drawn higher by this much
    float scale = 1;      // relative to a whole dish
};
constexpr Layer Layers[]{
    {1, 3, "layer-gold-doily", 3, 3},
    {1, 3, "layer-donut-fried", 3},
    {1, 5, "layer-rim-pink", 3, 2},
    {1, 6, "layer-rim-choc", 3, 2},
    {1, 5, "layer-icing-pink", 3},
    {1, 6, "layer-icing-choc", 3},
    {1, 7, "layer-sprinkles", 7},
    {1, 8, "layer-sprinkles-white", 8},
    // Cream with a berry or a cookie, if the donut or the sprinkles are at level 3.
    {1, 5, "layer-cream-swirl", 3, 3},
    {1, 6, "layer-cream-swirl", 3, 3},
    {1, 7, "layer-cream-swirl", 7, 3},
    {1, 8, "layer-cream-swirl", 8, 3},
    {1, 5, "layer-berry", 3, 3},
    {1, 7, "layer-berry", 7, 3},
    {1, 6, "layer-cookie", 3, 3},
    {1, 8, "layer-cookie", 8, 3},

    {2, 8, "layer-gold-doily", 8, 3},
    {2, 8, "layer-plate", 0},
    {2, 8, "layer-pancakes", 0},
    {2, 9, "layer-syrup", 0},
    {2, 8, "layer-butter", 8, 2},
    {2, 9, "layer-butter", 9, 2},
    {2, 9, "layer-cream-dollop", 9, 3},
    {2, 10, "layer-fruit", 9},  // more fruit on better syrup, because it has to cover the cream

    {3, -1, "half-patty", 6},
    {3, -2, "half-bun", 5},
    {3, -3, "half-sausage", 10},
    {3, -4, "half-dog-bun", 9},
    {3, 5, "layer-burger-doily", 5, 3},
    {3, 5, "layer-bun-bottom", 0, 1, 10},
    {3, 6, "layer-patty", 0, 1, 10},
    {3, 6, "layer-cheese", 6, 2, 2.5f},
    {3, 7, "layer-lettuce", 0, 1, 6},
    {3, 8, "layer-tomato-slices", 0, 1, 8},
    {3, 5, "layer-bun-top", 5},
    {3, 5, "layer-sesame", 5, 2},
    {3, 5, "layer-flag-pick", 5, 3},
    {3, 9, "layer-dog-doily", 9, 3},
    {3, 9, "layer-laid-dog-bun-back", 0},
    {3, 10, "layer-laid-sausage", 0},
    {3, 10, "layer-laid-sausage-cuts", 10, 2},
    {3, 9, "layer-laid-dog-bun-front", 0},
    {3, 9, "layer-laid-dog-seeds", 9, 2},
    {3, 11, "layer-laid-ketchup", 0},
    {3, 10, "layer-laid-parsley", 10, 3},

    {4, -1, "layer-plate", 5},  // the vegetables come first here, but the plate is that of the fish or lobster
    {4, -1, "layer-fish-vegetables", 6},
    {4, -3, "layer-plate", 8},
    {4, -3, "layer-lobster-vegetables", 9},
    {4, 5, "layer-plate", 5},
    {4, 8, "layer-plate", 8},
    {4, 6, "layer-fish-vegetables", 6},
    {4, 9, "layer-lobster-vegetables", 9},
    {4, 5, "layer-fish", 5},
    {4, 8, "layer-lobster", 8},
    {4, 7, "layer-fish-sauce-1", 7},
    {4, 14, "layer-fish-sauce-2", 14},
    {4, 10, "layer-lobster-sauce-1", 10},
    {4, 15, "layer-lobster-sauce-2", 15},

    {5, 3, "", 3},  // cakes show the level of their chocolate
    {5, 4, "", 4},
    {5, 5, "", 5},

    {6, 8, "layer-veg", 0, 1, 0, 0.92f},
    {6, 9, "layer-potato", 9, 1, 0, 0.92f},
    {6, 5, "layer-fish", 5, 1, 0, 0.92f},
    {6, 6, "layer-beef", 6, 1, 0, 0.92f},
    {6, 7, "layer-onion", 0, 1, 0, 0.92f},

    {7, 5, "layer-gold-leaf", 5, 3},
    {7, 9, "layer-gold-leaf", 9, 3},
    {7, 7, "layer-lemon", 0},
    {7, 5, "layer-shrimp", 5},
    {7, 6, "layer-cucumber", 6},
    {7, 9, "layer-meat", 9},
    {7, 11, "layer-cheese", 11},
    {7, 10, "layer-corn", 0},
    {7, 8, "layer-chili", 0},

    {8, 7, "layer-gold-doily", 7, 3},
    {8, 8, "layer-gold-doily", 8, 3},
    {8, 7, "layer-boat-blue", 0},
    {8, 8, "layer-boat-red", 0},
    {8, 7, "layer-drums", 7},
    {8, 8, "layer-wings", 8},
    {8, 9, "layer-chili", 9},
    {8, 10, "layer-lemon", 10},
    {8, 7, "layer-boat-blue-front", 0},
    {8, 8, "layer-boat-red-front", 0},

    {9, -1, "layer-base-raw", 0},
    {9, -2, "layer-cone", 10},
    {9, 6, "layer-gold-doily", 6, 3},
    {9, 6, "layer-base", 6},
    {9, 7, "layer-sauce", 7},
    {9, 8, "layer-chili", 8},
    {9, 9, "layer-mushroom", 9},
    {9, 10, "layer-cone", 10},
    {9, 11, "layer-scoop-strawberry", 11},
    {9, 12, "layer-scoop-vanilla", 12},
    {9, 13, "layer-scoop-chocolate", 13},

    {10, -1, "half-asparagus", 6},
    {10, -3, "half-potato", 10},
    {10, 6, "layer-asparagus", 6, 1, 0, 0.92f},
    {10, 7, "layer-corn", 7, 1, 0, 0.92f},
    {10, 5, "layer-steak", 5, 1, 0, 0.92f},
    {10, 9, "layer-salad", 9, 1, 0, 0.92f},
    {10, 8, "layer-chicken", 8, 1, 0, 0.92f},
    {10, 10, "layer-potato", 10, 1, 0, 0.92f},

    {11, -1, "half-beef", 5},
    {11, -2, "half-shell", 6},
    {11, 6, "layer-shell", 6, 1, 0, 0.84f},
    {11, 5, "layer-beef", 5, 1, 0, 0.84f},
    {11, 7, "layer-topping", 7, 1, 0, 0.84f},
    {11, 8, "layer-cream", 8, 1, 0, 0.84f},
    {11, 6, "layer-fold", 6, 1, 0, 0.84f},
    {11, 9, "layer-chimichanga", 9, 1, 0, 0.92f},
    {11, 10, "layer-hot-sauce", 10, 1, 0, 0.92f},
    {11, 11, "layer-lime", 11, 1, 0, 0.92f},
};
}

std::string PictureAtLevel(const std::string& name, int level) {
    for (const std::string& candidate : {name + "-lv" + std::to_string(level), name, name + "-lv1"})
        if (Picture::TryFind(candidate)) return candidate;
    return "";
}

// Moves and scales stacked layers so that the stack is centred like the picture of a whole dish.
static void CentreStack(std::vector<DishPart>& layers, float height) {
    constexpr float Lowering = 16.5f;  // how far the stack moves down, in addition to half its height
    constexpr float Scale = 0.92f;
    for (DishPart& layer : layers) {
        layer.offsetY = (layer.offsetY - Lowering - height / 2) * Scale;
        layer.scale = Scale;
    }
}

// Also inserts into `levels` the upgrade levels that the layers show.
static std::vector<DishPart> LayersOf(int restaurant, int dish, const Dish& recipe, std::set<int>& levels) {
    const std::string folder = std::string(FindRestaurant(restaurant)->theme) + "/dishes/";
    std::vector<DishPart> layers;
    float height = 0;
    for (const Layer& layer : Layers) {
        const bool isPresent =
            dish < 0 ? layer.item == dish : std::ranges::count(recipe.ingredients, layer.item) > 0;
        if (layer.restaurant != restaurant || !isPresent) continue;
        const int level = layer.levelItem ? UpgradeLevel(layer.levelItem, restaurant) : 1;
        if (layer.levelItem) levels.insert(level);
        if (level < layer.minLevel) continue;
        layers.push_back({PictureAtLevel(folder + layer.picture, level), height, layer.scale, layer.item});
        height += layer.height;
    }
    if (height > 0) CentreStack(layers, height);
    return layers;
}

static std::string WholePictureAtLevel(const Dish& dish, int level) {
    const std::string folder = std::string(FindRestaurant(dish.restaurant)->theme) + "/dishes/";
    return PictureAtLevel(folder + "dish-" + std::to_string(dish.id), level);
}

std::string WholeDishPicture(int restaurant, int dish) {
    const Dish* recipe = FindDish(restaurant, dish);
    return recipe ? WholePictureAtLevel(*recipe, UpgradeLevel(recipe->ingredients[0], restaurant)) : "";
}

std::vector<DishPart> PicturesOfDish(int restaurant, int dish) {
    const Dish* recipe = FindDish(restaurant, dish);
    if (!recipe) return {};
    std::set<int> levels;
    std::vector<DishPart> layers = LayersOf(restaurant, dish, *recipe, levels);
    if (levels.empty()) levels.insert(UpgradeLevel(recipe->ingredients[0], restaurant));
    const std::string wholePicture = WholePictureAtLevel(*recipe, *levels.begin());
    // A picture of the whole dish can show only one upgrade level.
    if (levels.size() == 1 && !wholePicture.empty()) return {{wholePicture}};
    return layers;
}

std::vector<DishPart> MissingParts(int restaurant, int dish, int offered) {
    const Dish *recipe = FindDish(restaurant, dish), *offeredRecipe = FindDish(restaurant, offered);
    if (!recipe || !offeredRecipe) return {};
    std::set<int> levels;
    std::vector<DishPart> layers = LayersOf(restaurant, dish, *recipe, levels);
    auto isOffered = [&](const DishPart& part) {
        return std::ranges::count(offeredRecipe->ingredients, part.item) > 0;
    };
    if (std::ranges::none_of(layers, isOffered)) return {};  // another dish altogether
    std::erase_if(layers, isOffered);
    return layers;
}
