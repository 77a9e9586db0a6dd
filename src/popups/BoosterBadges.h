// Shows the boosters that a screen gives or sells: a picture for each, with the amount.
#pragma once
#include <map>

class Node;

// Replaces the contents of `area` with badges scaled to fit. `boosters` maps booster numbers (see
// state/BoosterTable.h) to amounts; the node of booster 4 is called "booster-4".
void ShowBoosterBadges(Node& area, std::map<int, int> boosters);
