// How a dish looks at the player's upgrade levels. One picture where all its items have the same level, else its layers.
#pragma once
#include <string>
#include <vector>

std::vector<std::string> PicturesOfDish(int restaurant, int dish);  // back to front
