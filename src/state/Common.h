// Shared numbers: walking speeds, decoration bonuses, the wheel of fortune and the walking grid. A step leads from
// one node of a route to the next, see kitchen/Routes.h.
#pragma once
#include "state/OneBasedArray.h"

struct CommonState {
    float TimeWalkChar = 0, TimeWalkCus = 0;  // seconds per step of the chef and of a guest
    float TimeRunChar = 0;                    // seconds per step of the chef with the speed booster

    // Bonuses of the donut shop's decorations in the current level. The dining tables add coins to every payment;
    // flowers and chairs add seconds of patience. The values of all other items are looked up when needed: see
    // Items.h.
    int Res1_DecoTable_Bonus = 0, Res1_DecoFlower_Bonus = 0, Res1_DecoChair_Bonus = 0;

    OneBasedArray<int, 8> SpinPack;  // odds of the wheel's slots in percent; the first gets the rest up to 100
    OneBasedArray<int, 8> SpinRewardPack;  // how much each slot gives
    int SpinWheelCoins = 0;                // price of a spin after the daily free one

    // The walking grid. Its nodes are numbered row by row, starting at the lower left.
    static constexpr int sizeMapX = 28;                         // nodes in a row
    static constexpr float posX = -1036.8f, posY = -396;        // position of node 0
    static constexpr float sizeWidth = 76.8f, sizeHeight = 72;  // distances between nodes
};

extern CommonState Common;
