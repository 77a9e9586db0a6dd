// The routes of the chef and the guests over the walking grid (see state/Common.h). There is no path finding:
// Routes.cpp lists every route.
#pragma once
#include <vector>

#include "platform/base/Vec2.h"
#include "state/Common.h"

// A node is a point of the walking grid, numbered row by row; it has nothing to do with the nodes of a scene.
constexpr Vec2 NodePosition(int node) {
    return {Common.posX + Common.sizeWidth * static_cast<float>(node % Common.sizeMapX),
            Common.posY + Common.sizeHeight * static_cast<float>(node / Common.sizeMapX)};
}

using Route = std::vector<int>;  // grid nodes in walking order; empty if there is no such route

// Where a guest is going.
enum class Target {
    TAKEACHAIR,  // to a table
    GOTOBAR,     // to the bar
    PAYMENT,     // unused: guests pay at their places
    DONTSERVE,   // out again, served or not
    COMPLETE,    // the last part of the way out, in some kitchens
    START        // from the street to the entrance
};
// `index`: the number of the route, as given by a Seat or a Door (level/Seats.h).
const Route& CustomerRoute(int restaurant, Target to, int index);

// The chef works at a few spots of a kitchen, numbered from 0. Her routes begin in zones: zone 0 is where she
// starts the level, zone 1 is spot 0, zone 2 is spot 1, and so on.
const Route& ChefRoute(int restaurant, int zone, int spot);  // from a zone to a spot
int ChefStart(int restaurant);                               // the grid node where she starts the level
int ChefZone(int restaurant, int node);  // the zone whose spot is at this grid node; 0 if there is no spot
