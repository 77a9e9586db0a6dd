// A level of the donut shop. The goal was shown, the kitchen has just opened.
#pragma once
#include "state/GameSetting.h"
#include "support/Playthrough.h"

struct Shift : Playthrough {
    explicit Shift(int level, int rank = 1, std::function<void()> before = {})
        : Playthrough({.restaurant = 1, .level = level, .rank = rank, .before = std::move(before)}) {
        EXPECT_TRUE(AdvanceUntil([] { return GameSetting.isStartGame; }, 10s)) << "the kitchen does not open";
    }
};
