// Enables or disables a button. A disabled one is grey, doesn't pulse and ignores taps.
#pragma once

class Node;

enum class ButtonColour { Green, Orange };
void SetButtonEnabled(Node& button, bool enabled, ButtonColour colour = ButtonColour::Green);
