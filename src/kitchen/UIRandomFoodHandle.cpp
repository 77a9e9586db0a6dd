#include "kitchen/UIRandomFoodHandle.h"

#include <algorithm>
#include <string>
#include <vector>

#include "app/ProcessLoading.h"
#include "kitchen/DishView.h"
#include "platform/base/Random.h"
#include "platform/widgets/Image.h"
#include "popups/Parts.h"
#include "state/GameSetting.h"
#include "state/Items.h"
#include "state/Prices.h"
#include "state/Restaurants.h"
#include "upgrades/ItemUpgrade.h"

REGISTER_COMPONENT(UIRandomFoodHandle);

namespace {
constexpr float PictureSpacing = 76;  // between the centres of two pictures
constexpr float SidePadding = 25;
constexpr Vec2 MaxPictureSize{55, 52}, MaxDishSize{58, 58};

// The loading screen with this recipe also appears before other scenes, such as the map.
bool IsKitchenNext() {
    auto screen = ProcessLoading::Instance();
    const Restaurant* restaurant = FindRestaurant(GameSetting.IDRestaurant);
    return screen && restaurant && screen->NextScene() == restaurant->scene;
}

// Returns nothing for dishes that need no preparation, such as juice. They have a single ingredient, and it doesn't
// come from a box.
std::vector<std::string> IngredientPictures(int dish) {
    std::vector<std::string> pictures;
    bool usesBox = false;
    if (const Dish* recipe = FindDish(GameSetting.IDRestaurant, dish))
        for (int ingredient : recipe->ingredients)
            if (const Item* item = ingredient ? FindItem(ingredient) : nullptr; item && !item->picture.empty()) {
                pictures.push_back(PictureOf(*item, UpgradeLevel(item->levelKey)));
                usesBox |= item->picture.starts_with("box-");
            }
    if (pictures.size() == 1 && !usesBox) pictures.clear();
    return pictures;
}
}  // namespace

void UIRandomFoodHandle::OnStart() {
    int dish = IsKitchenNext() ? ChooseDish() : 0;
    if (dish > 0) Show(dish);
    else node().SetActive(false);
}

int UIRandomFoodHandle::ChooseDish() {
    std::vector<int> ordered;
    // _infoCusLevel: the orders of the level's guests, in the order in which they come.
    for (auto& [row, guest] : GameSetting._infoCusLevel)
        for (int dish : {guest.IDFood1, guest.IDFood2, guest.IDFood3})
            if (dish > 0) ordered.push_back(dish);
    if (ordered.empty()) return 0;
    const auto& unlockLevels = GameSetting.UnlockFood;
    const bool unlocksFood = std::ranges::find(unlockLevels, GameSetting.Num_Levels) != unlockLevels.end();
    if (unlocksFood) return ordered.front();  // the first guest orders a dish with the new food
    std::vector<int> prepared = ordered;
    std::erase_if(prepared, [](int dish) { return IngredientPictures(dish).empty(); });
    return TheRandom().Pick(prepared.empty() ? ordered : prepared);
}

// Shows a row of pictures: ingredient + ingredient -> dish.
void UIRandomFoodHandle::Show(int dish) {
    const std::vector<std::string> ingredients = IngredientPictures(dish);
    const float width = PictureSpacing * static_cast<float>(ingredients.size() + 1) + 2 * SidePadding;
    node().size.x = width;
    float x = -width / 2 + SidePadding + PictureSpacing / 2;
    for (size_t i = 0; i < ingredients.size(); ++i, x += PictureSpacing) {
        AddPicture(ingredients[i], x);
        const bool isLast = i + 1 == ingredients.size();
        if (isLast) AddPicture("screens/parts/sign-arrow", x + PictureSpacing / 2, 0.45f);
        else AddPicture("hub/parts/badge-plus", x + PictureSpacing / 2, 0.55f);
    }
    Node& plate = node().AddChild("dish");
    plate.position = {x + 4, -2};
    auto& view = plate.Add<DishView>();
    view.maxSize = MaxDishSize;
    view.Show(dish);
}

void UIRandomFoodHandle::AddPicture(std::string_view picture, float x, float maxScale) {
    Node& pictureNode = node().AddChild("picture");
    pictureNode.Add<Image>();
    FitPicture(pictureNode, picture, {x, 0}, MaxPictureSize, maxScale);
}
