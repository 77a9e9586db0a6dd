// The numbers that a running level, the spin wheel and the prices work with: `Common.TimeWalkCus`.
#pragma once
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
