// A short speech bubble about what was tapped, such as "from level 8 on". It disappears by itself, or earlier together with
// the node that it is about.
#pragma once
#include <string>

class Node;

Node& ShowTooltip(const std::string& words, Node& on);
void HideTooltip(const Node& on);  // removes the note on the screen of this node
void ShowComingSoon(Node& on);     // says "coming soon" about something that can't be played yet
