// The numbers that a running level, the spin wheel and the prices work with: `Common.TimeWalkCus`.
#pragma once
#include "state/Numbered.h"

struct CommonState {
    float TimeWalkChar = 0, TimeWalkCus = 0;  // seconds for a step of the chef, of a customer
    float TimeRunChar = 0;                    // of the chef under the speed booster

    Numbered<int, 8> SpinPack;        // the spin wheel's odds in percent; the first slot gets what is left
    Numbered<int, 8> SpinRewardPack;  // its prizes
    int SpinWheelCoins = 0;           // for another spin
};

extern CommonState Common;
