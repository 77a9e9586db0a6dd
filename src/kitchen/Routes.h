// The routes of the chef and the guests. There is no path finding: Routes.cpp lists every route.
#pragma once
#include <vector>

#include "platform/base/Vec2.h"
#include "state/Common.h"

constexpr Vec2 NodePosition(int node) {
    return {Common.posX + Common.sizeWidth * static_cast<float>(node % Common.sizeMapX),
            Common.posY + Common.sizeHeight * static_cast<float>(node / Common.sizeMapX)};
}

using Route = std::vector<int>;  // nodes to walk to, in order; empty if there is no such route

// Where a guest is going: in, to a place, to the door and, in some kitchens, from there out of sight.
enum class Target { TAKEACHAIR, GOTOBAR, PAYMENT, DONTSERVE, COMPLETE, START };
const Route& CustomerRoute(int restaurant, Target to, int index);

// Zone 0 is where the chef starts; zones 1, 2 ... are the points of the kitchen. `point` counts from 0.
const Route& ChefRoute(int restaurant, int zone, int point);
int ChefStart(int restaurant);
int ChefZone(int restaurant, int node);  // the zone of this node
