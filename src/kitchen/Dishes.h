// How dishes look at the player's upgrade levels. All pictures of a kitchen are looked up in the same way: as
// NAME-lvN, then NAME, then NAME-lv1.
#pragma once
#include <string>
#include <vector>

std::string PictureAtLevel(const std::string& name, int level);  // "" if there is none

struct DishPart {
    std::string picture;
    float up = 0, size = 1;  // offset upwards and scale: a burger's parts are stacked
    int item = 0;            // the item it shows
};

// The whole dish in a single picture, at the level of its first item.
std::string WholeDish(int restaurant, int dish);

// The pictures of a dish, back to front: a single one if all visible items have the same level, otherwise their
// layers.
std::vector<DishPart> PicturesOfDish(int restaurant, int dish);

// The parts that `suggestion` lacks to be `dish`; empty if the two have no part in common.
std::vector<DishPart> MissingOnDish(int restaurant, int dish, int offered);
