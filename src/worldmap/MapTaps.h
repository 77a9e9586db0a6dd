// What a tap on the map means besides pressing a button: the player has started something, or wants to close
// the open screen.
#pragma once

struct Pointer;

void HandleMapTap(const Pointer& pointer);
