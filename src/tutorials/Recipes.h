// How the kitchen that is open makes its dishes, read from what its stations do. Lessons and hints point along this way.
#pragma once
#include <vector>

class CustomerObject;
class ItemClick;

// The stations from the raw food to the dish, or from a tray where it or a part of it stands already. None stands where the
// player waits for a pan. Empty: nobody makes it.
std::vector<ItemClick*> WayTo(int dish, bool usesTrays = false);

// What serves a guest now, whatever cooks already, lies ready or is in the chef's hands.
struct NextTap {
    ItemClick* place = nullptr;
    bool waits = false;  // for a pan or a machine; no place and no wait: nothing leads on
};
NextTap NextFor(const CustomerObject& guest);
