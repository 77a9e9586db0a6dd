// An unusable button is grey, doesn't pulse and takes no taps.
#pragma once

class Node;

enum class ButtonColour { Green, Orange };
void SetButtonEnabled(Node& button, bool usable, ButtonColour colour = ButtonColour::Green);
