// The ways that chef and guests walk. Nobody searches a path: every way from place to place is written out in Routes.cpp.
#pragma once
#include <vector>

#include "platform/base/Vec2.h"
#include "state/Common.h"

constexpr Vec2 NodePlace(int node) {
    return {Common.posX + Common.sizeWidth * static_cast<float>(node % Common.sizeMapX),
            Common.posY + Common.sizeHeight * static_cast<float>(node / Common.sizeMapX)};
}

using Route = std::vector<int>;  // nodes to walk to, one after the other; empty where there is no such route

// Where a guest is going: in, to a place, to the door and, in some kitchens, from there out of sight.
enum class Target { TAKEACHAIR, GOTOBAR, PAYMENT, DONTSERVE, COMPLETE, START };
const Route& CustomerRoute(int restaurant, Target to, int index);

// The chef stands at her start, zone 0, or at a point of the kitchen, zones 1, 2 ...; `point` counts from 0.
const Route& ChefRoute(int restaurant, int zone, int point);
int ChefStart(int restaurant);
int ChefZone(int restaurant, int node);  // of who stands there
