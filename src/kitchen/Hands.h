// The dishes that the chef carries, by id, one in each hand. A dish stays in the same hand while she adds to it.
#pragma once
#include <array>

#include "platform/base/Vec2.h"

struct Hands {
    std::array<int, 2> dish{};  // left, right; 0: empty
    std::array<Vec2, 2> at{};   // positions on the canvas

    int Held() const { return (dish[0] != 0) + (dish[1] != 0); }
    // Both return a hand: 0 left, 1 right, -1 none.
    int FreeHand() const { return dish[0] == 0 ? 0 : dish[1] == 0 ? 1 : -1; }
    int Find(int wanted) const { return dish[0] == wanted ? 0 : dish[1] == wanted ? 1 : -1; }
    void Clear(int hand) {  // emptying the left hand moves the right hand's dish there
        if (hand == 0) dish[0] = dish[1], at[0] = at[1];
        dish[1] = 0;
    }
};
