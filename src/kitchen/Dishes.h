// The pictures of dishes at the player's upgrade levels.
#pragma once
#include <string>
#include <vector>

// The picture for an upgrade level: the first of NAME-lvN, NAME and NAME-lv1 that exists; "" if none does.
std::string PictureAtLevel(const std::string& name, int level);

struct DishPart {
    std::string picture;
    float offsetY = 0, scale = 1;  // `offsetY` moves it up, because the parts of a burger are stacked
    // The ingredient that this part shows, see state/Items.h. 0: the whole dish; below 0: a half-made dish.
    int item = 0;
};

// A single picture of the whole dish, at the level of its first ingredient; "" if there is none. Unlike
// PicturesOfDish, it ignores the levels of the other ingredients.
std::string WholeDishPicture(int restaurant, int dish);

// The pictures of a dish, back to front. Usually this is a single picture of the whole dish. If the ingredients
// have different upgrade levels, or there is no such picture, the dish is drawn in several parts.
std::vector<DishPart> PicturesOfDish(int restaurant, int dish);

// For a hint after a guest was offered the wrong dish: the parts of `dish` that the dish `offered` lacks. Empty if
// the two have no part in common.
std::vector<DishPart> MissingParts(int restaurant, int dish, int offered);
