// An unusable button is grey, doesn't pulse and takes no taps.
#pragma once

class Node;

enum class Face { Green, Orange };
void ShowUsable(Node& button, bool usable, Face face = Face::Green);
