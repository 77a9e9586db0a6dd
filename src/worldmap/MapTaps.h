// Handles every tap on a map or in the resort, before the button or popup under the finger responds. A tap on the map
// itself stops levels and offers from opening automatically, because the player has started something. A tap beside
// the topmost popup usually closes it, as Esc does.
#pragma once

struct Pointer;

void HandleMapTap(const Pointer& pointer);
