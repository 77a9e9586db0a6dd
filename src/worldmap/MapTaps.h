// Handles what a tap on the map means besides pressing a button. A tap on the map itself shows that the
// player has started something, so nothing opens automatically any more. A tap beside the open screen closes
// the screen.
#pragma once

struct Pointer;

void HandleMapTap(const Pointer& pointer);
