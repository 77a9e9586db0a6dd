// A level in the donut shop, from the moment the kitchen opens. `rank` is the star to win, 1 to 3.
#pragma once
#include <gtest/gtest.h>

#include <functional>
#include <utility>

#include "state/GameSetting.h"
#include "support/Playthrough.h"

struct DonutLevel : Playthrough {
    explicit DonutLevel(int level, int rank = 1, std::function<void()> setUp = {})
        : Playthrough({.restaurant = 1, .level = level, .rank = rank, .setUp = std::move(setUp)}) {
        EXPECT_TRUE(AdvanceUntil([] { return GameSetting.isStartGame; }, 10s)) << "the kitchen should open";
    }
};
