// A level in the donut shop. Begins when the goal has been shown and the kitchen opens.
#pragma once
#include "state/GameSetting.h"
#include "support/Playthrough.h"

struct DonutLevel : Playthrough {
    explicit DonutLevel(int level, int rank = 1, std::function<void()> setUp = {})
        : Playthrough({.restaurant = 1, .level = level, .rank = rank, .setUp = std::move(setUp)}) {
        EXPECT_TRUE(AdvanceUntil([] { return GameSetting.isStartGame; }, 10s)) << "the kitchen should open";
    }
};
