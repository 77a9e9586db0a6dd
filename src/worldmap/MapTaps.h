// The side effects of any tap on a map scene, besides pressing a button. After a tap on the map itself, no
// screen opens automatically any more, because the player has started something. A tap beside an open screen
// closes it.
#pragma once

struct Pointer;

void HandleMapTap(const Pointer& pointer);
