// Works out how the current kitchen makes its dishes, from what its stations do. Tutorials and hints follow this.
#pragma once
#include <vector>

class CustomerObject;
class ItemClick;

// The stations from the raw food to the dish, or from a tray that already holds the dish or a part of it. Null:
// here the player waits for a pan. Empty: nothing makes this dish.
std::vector<ItemClick*> StationsFor(int dish, bool usesTrays = false);

// The next tap that helps to serve a guest, whatever is already cooking, ready or in the chef's hands.
struct NextTap {
    ItemClick* place = nullptr;
    bool waits = false;  // for a pan or a machine; with neither place nor wait there is nothing to do
};
NextTap NextTapFor(const CustomerObject& guest);
