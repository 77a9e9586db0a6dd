// How dishes look at the player's upgrade levels, and the one rule by which things of a kitchen are named: NAME-lvN if
// that level is drawn, else NAME.
#pragma once
#include <string>
#include <vector>

std::string PictureAtLevel(const std::string& name, int level);  // "" if there is none

struct DishPart {
    std::string picture;
    float up = 0, size = 1;  // a burger's parts lie on each other
    int item = 0;            // that it shows
};

// In one picture, whatever levels its items have: that of the first one counts.
std::string WholeDish(int restaurant, int dish);

// Back to front. One picture where all items that show have the same level, else their layers.
std::vector<DishPart> PicturesOfDish(int restaurant, int dish);

// What makes `offered` the dish that was ordered; nothing if the two have no part in common.
std::vector<DishPart> MissingOnDish(int restaurant, int dish, int offered);
