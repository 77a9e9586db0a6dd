// A short word on what was tapped: "from level 8 on". It goes by itself.
#pragma once
#include <string>

class Node;

Node& ShowNote(const std::string& words, const Node& on);
void ShowSoon(const Node& on);  // that it is not ready to play yet
