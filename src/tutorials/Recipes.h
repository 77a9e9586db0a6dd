// Works out which places in the kitchen (stations, trays, guests) the player has to tap to make and serve a dish.
#pragma once
#include <vector>

class CustomerObject;
class ItemClick;

// All places to tap, from the raw food to the finished dish, in this order. A null in between means: wait until the
// food in the pan is cooked. Empty if the dish can't be made here.
// With `usesTrays`: if a tray already holds the dish, or a simpler one that it is made from, the first place is that
// tray.
std::vector<ItemClick*> PlacesToTapFor(int dish, bool usesTrays = false);

// The next tap for a guest's order, considering what is already cooking, ready or in the chef's hands.
struct NextTap {
    ItemClick* place = nullptr;  // null: nothing to tap now
    bool isWaiting = false;      // until a pan or a machine is done
};
NextTap NextTapFor(const CustomerObject& guest);
