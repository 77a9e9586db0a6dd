// The pictures of dishes at the player's upgrade levels.
#pragma once
#include <string>
#include <vector>

// The first of these pictures that exists: NAME-lvN, NAME, NAME-lv1; "" if none does. Also used for stations.
std::string PictureAtLevel(const std::string& name, int level);

struct DishPart {
    std::string picture;
    float offsetY = 0, size = 1;  // how far up it is moved (the parts of a burger are stacked), and its scale
    int item = 0;                 // the ingredient it shows, numbered as in state/Items.h
};

// A single picture of the whole dish, at the level of its first ingredient; "" if there is none. Unlike
// PicturesOfDish, it ignores the levels of the other ingredients.
std::string WholeDishPicture(int restaurant, int dish);

// The pictures of a dish, back to front. Usually this is a single picture of the whole dish. If the ingredients
// have different upgrade levels, or there is no such picture, the dish is drawn in layers.
std::vector<DishPart> PicturesOfDish(int restaurant, int dish);

// For a hint after a guest was offered the wrong dish: the parts of `dish` that `offered` lacks. Empty if the
// two have no part in common, because then `offered` can't become `dish`.
std::vector<DishPart> MissingParts(int restaurant, int dish, int offered);
