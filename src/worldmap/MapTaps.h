// Called for every tap while a map is open, before the button or popup under the finger responds. A tap on the map
// itself stops levels and offers from opening automatically, because the player has started something. A tap beside
// an open popup closes it.
#pragma once

struct Pointer;

void HandleMapTap(const Pointer& pointer);
