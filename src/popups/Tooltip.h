// A short speech bubble about something that was tapped, such as "From level 8". It disappears after a few
// seconds, or earlier if its target becomes inactive or is covered by a popup.
#pragma once
#include <string>

class Node;

Node& ShowTooltip(const std::string& text, Node& target);  // replaces the screen's previous tooltip
void HideTooltip(const Node& target);  // removes the tooltip of the screen that the target is on
void ShowComingSoon(Node& target);     // for something that can't be played yet
