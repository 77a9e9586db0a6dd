// What a tap anywhere on the map means beyond the button it hits: the player goes his own way, or sends away what lies open.
#pragma once

struct Pointer;

void HearMapTap(const Pointer& finger);
