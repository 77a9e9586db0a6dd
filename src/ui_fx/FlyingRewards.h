// Flies pictures of a reward, such as coins, gems or a key, to the number that shows how many the player has. The
// pictures start one after the other, scatter, fly off and sparkle where they land, even while the game is paused.
// This is only an animation and grants nothing.
#pragma once
#include <string_view>

#include "platform/base/Vec2.h"

class Node;

struct RewardFlight {
    std::string_view picture;
    Vec2 from, to;         // on the canvas
    int pictureCount = 1;  // how many pictures fly
    float scale = 1;
    float interval = 0.08f;  // seconds between the starts of two pictures
};
float FlyRewards(const RewardFlight& flight);  // returns the seconds of real time until the last picture lands

// Creates a picture on top of everything for the caller to animate. `position` is on the canvas. The picture is
// invisible at first: its scale is 0.
Node& SpawnFlyingPicture(std::string_view picture, Vec2 position);
