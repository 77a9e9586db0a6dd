// The numbers that a running level, the spin wheel and the prices work with: `Common.TimeWalkCus`; and the
// ways that chef and guests walk. Nobody searches a path: every way from place to place is written out in
// Routes.cpp.
#pragma once
#include <vector>

#include "platform/base/Vec2.h"
#include "state/Numbered.h"

struct CommonState {
    float TimeWalkChar = 0, TimeWalkCus = 0;  // seconds for a step of the chef, of a customer
    float TimeRunChar = 0;                    // of the chef under the speed booster

    // What the decorations of the donut shop give in the level now starting: coins with every payment,
    // seconds of patience. All other values of items are asked for when they are needed, see Items.h.
    int Res1_DecoTable_Bonus = 0, Res1_DecoFlower_Bonus = 0, Res1_DecoChair_Bonus = 0;

    Numbered<int, 8> SpinPack;        // the spin wheel's odds in percent; the first slot gets what is left
    Numbered<int, 8> SpinRewardPack;  // its prizes
    int SpinWheelCoins = 0;           // for another spin

    // The walking grid: nodes are numbered along the rows, from the lower left corner of the room.
    static constexpr int sizeMapX = 28;
    static constexpr float posX = -1036.8f, posY = -396, sizeWidth = 76.8f, sizeHeight = 72;
};

extern CommonState Common;

constexpr Vec2 NodePlace(int node) {
    return {Common.posX + Common.sizeWidth * static_cast<float>(node % Common.sizeMapX),
            Common.posY + Common.sizeHeight * static_cast<float>(node / Common.sizeMapX)};
}

using Route = std::vector<int>;  // nodes to walk to, one after the other; empty where there is no such route

enum class CustomerWay { Start, Bar, Chair, Exit, Complete };  // Complete: from the door out of sight
const Route& CustomerRoute(int restaurant, CustomerWay way, int index);

// The chef stands at her start, zone 0, or at a point of the kitchen, zones 1, 2 ...; `point` counts from 0.
const Route& ChefRoute(int restaurant, int zone, int point);
int ChefStart(int restaurant);
int ChefZone(int restaurant, int node);  // of who stands there
