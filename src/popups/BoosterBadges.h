// The boosters that a screen gives or sells: one badge per kind with its number, scaled to fit the room in the layout.
#pragma once
#include <map>

class Node;

void ShowBoosters(Node& room, std::map<int, int> boosters);  // by booster; "booster-4" is the badge of booster 4
