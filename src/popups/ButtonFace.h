// A button that cannot be used for now is grey, calls for none and takes no taps.
#pragma once

class Node;

enum class Face { Green, Orange };
void ShowUsable(Node& button, bool usable, Face face = Face::Green);
