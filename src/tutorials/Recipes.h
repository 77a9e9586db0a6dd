// Works out how to make a dish in the current kitchen, from the recipes of its places. Tutorials and hints use it.
#pragma once
#include <vector>

class CustomerObject;
class ItemClick;

// The places to tap, from the raw food to the finished dish; null stands for waiting until a pan is done. With
// `usesTrays`, starts at a tray that already holds the dish or a part of it. Empty if the dish can't be made here.
std::vector<ItemClick*> PlacesFor(int dish, bool usesTrays = false);

// The next tap for a guest's order, considering what is already cooking, ready or in the chef's hands.
struct NextTap {
    ItemClick* place = nullptr;  // null: nothing to tap now
    bool isWaiting = false;      // until a pan or a machine is done
};
NextTap NextTapFor(const CustomerObject& guest);
