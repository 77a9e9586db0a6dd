// A short word on what was tapped: "from level 8 on". It goes by itself, and before its time with what it is about.
#pragma once
#include <string>

class Node;

Node& ShowNote(const std::string& words, Node& on);
void EndNote(const Node& on);  // the one that lies on its screen
void ShowSoon(Node& on);       // that it is not ready to play yet
