// What was won flies to where it is counted: coins, gems, a key. The pieces burst out one after the other, scatter, fly off
// and sparkle where they land. All in real time.
#pragma once
#include <string_view>

#include "platform/base/Vec2.h"

class Node;

struct Flight {
    std::string_view picture;
    Vec2 from, to;  // on the canvas
    int pieces = 1;
    float scale = 1;
    float apart = 0.08f;  // seconds between two pieces
};
float FlyRewards(const Flight& flight);  // seconds of real time until the last piece lands

Node& LaunchPicture(std::string_view picture, Vec2 from);  // over everything, still without size
