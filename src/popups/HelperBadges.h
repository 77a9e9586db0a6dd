// The helpers that a screen gives or sells: a badge for each kind that tells how many, all as large as they fit into the
// room that the drawing leaves them.
#pragma once
#include <map>

class Node;

void ShowHelpers(Node& room, std::map<int, int> helpers);  // by number; "helper-4" is the badge of the fourth
