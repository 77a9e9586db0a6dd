// Numbers for the running level, the spin wheel and prices: `Common.TimeWalkCus`.
#pragma once
#include "state/Numbered.h"

struct CommonState {
    float TimeWalkChar = 0, TimeWalkCus = 0;  // seconds per step of the chef and of a customer
    float TimeRunChar = 0;                    // of the chef with the speed booster

    // Bonuses of the donut shop's decorations in the current level: coins with every payment, seconds of patience.
    // The values of all other items are looked up when they are needed, see Items.h.
    int Res1_DecoTable_Bonus = 0, Res1_DecoFlower_Bonus = 0, Res1_DecoChair_Bonus = 0;

    Numbered<int, 8> SpinPack;        // the spin wheel's odds in percent; the first slot gets the rest
    Numbered<int, 8> SpinRewardPack;  // its rewards
    int SpinWheelCoins = 0;           // price of another spin

    // The walking grid. Its nodes are numbered row by row, from the lower left corner of the room.
    static constexpr int sizeMapX = 28;
    static constexpr float posX = -1036.8f, posY = -396, sizeWidth = 76.8f, sizeHeight = 72;
};

extern CommonState Common;
