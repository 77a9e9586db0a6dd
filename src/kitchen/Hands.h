// The dishes that the chef carries, by id, one in each hand. A dish stays in the same hand while she adds to it.
#pragma once
#include <array>

#include "platform/base/Vec2.h"

struct Hands {
    std::array<int, 2> dishes{};      // left, right; 0: empty
    std::array<Vec2, 2> positions{};  // of the dishes, on the canvas
    bool hasPassedDish = false;       // the left hand has just taken over the right hand's dish

    int DishCount() const { return (dishes[0] != 0) + (dishes[1] != 0); }
    // FreeHand and HandWith return a hand: 0 left, 1 right, -1 none.
    int FreeHand() const { return dishes[0] == 0 ? 0 : dishes[1] == 0 ? 1 : -1; }
    int HandWith(int dish) const { return dishes[0] == dish ? 0 : dishes[1] == dish ? 1 : -1; }
    void RemoveDish(int hand) {  // emptying the left hand moves the right hand's dish there
        if (hand == 0) {
            hasPassedDish = dishes[1] != 0;
            dishes[0] = dishes[1];
            positions[0] = positions[1];
        }
        dishes[1] = 0;
    }
};
