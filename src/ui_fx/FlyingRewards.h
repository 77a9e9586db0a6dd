// What was won flies to where it is counted: coins, gems, a key.
#pragma once
#include <string_view>

#include "platform/base/Vec2.h"

struct Flight {
    std::string_view picture;
    Vec2 from, to;  // on the canvas
    int pieces = 1;
    float scale = 1;
};
float FlyRewards(const Flight& flight);  // seconds of real time until the last piece lands
