// Shows the boosters that a screen gives or sells: a badge for each, with its number.
#pragma once
#include <map>

class Node;

// Replaces the contents of `area` with badges that are as large as it allows. `boosters` holds how many there
// are of each; the badge of booster 4 is called "booster-4".
void ShowBoosterBadges(Node& area, std::map<int, int> boosters);
