// Plays the levels of the donut shop by taps. A quick player can win all of them, but a slow one loses the hardest.
#include <gtest/gtest.h>

#include <chrono>
#include <string>
#include <vector>

#include "state/LevelRules.h"
#include "support/KitchenBot.h"
#include "support/KitchenShift.h"

namespace {
constexpr auto QuickDelay = 0.7s, SlowDelay = 1.2s;  // between taps

struct DonutShift : KitchenShift {
    DonutShift(int level, int star) : KitchenShift(1, level, star) {}
    bool PlayAndWin(std::chrono::duration<double> tapDelay) {
        KitchenBot(*this, tapDelay).PlayUntil(IsOver, 300s);
        return GameSetting.isGamewin;
    }
};

std::string Outcome() {
    return "level " + LevelName() + ": " + std::to_string(GoalProgress()) + " of " +
           std::to_string(GameSetting.GOAL) + (IsRuleBroken() ? ", rule broken" : "");
}

// The parameter is the star to win, 1 to 3. Each star of a level has its own goal and rule.
struct DonutShop : testing::TestWithParam<int> {};
INSTANTIATE_TEST_SUITE_P(Star, DonutShop, testing::Values(1, 2, 3), testing::PrintToStringParamName());
}

TEST_P(DonutShop, EveryLevelCanBeWon) {
    for (int level = 1; level <= 10; ++level) {
        DonutShift shift(level, GetParam());
        EXPECT_TRUE(shift.PlayAndWin(QuickDelay)) << Outcome();
    }
}

TEST(DonutShop, SlowPlayersWinTheFirstLevelsButNotTheHardest) {
    struct Case {
        int level, star;
        bool isWon;
    };
    for (auto [level, star, isWon] : {Case{1, 1, true}, {3, 1, true}, {5, 1, true}, {10, 3, false}}) {
        DonutShift shift(level, star);
        EXPECT_EQ(shift.PlayAndWin(SlowDelay), isWon) << Outcome();
    }
}

TEST(DonutShop, ABrokenRuleStopsTheLevel) {
    struct Case {
        int level, star;
        std::vector<const char*> taps;
    };
    const Case cases[]{
        {5, 1, {"box-dough"}},                          // nothing may burn, but the donut stays in the fryer
        {8, 1, {"box-dough", "fryer-1", "trash-bin"}},  // nothing may be thrown away, but the donut is
        {2, 2, {}},                                     // no guest may leave hungry, but nobody is served
    };
    for (const Case& test : cases) {
        DonutShift shift(test.level, test.star);
        for (auto* place : test.taps) {
            shift.Tap(place);
            shift.Advance(6s);
        }
        EXPECT_TRUE(shift.AdvanceUntil([&] { return shift.IsShown("second-chance"); }, 90s))
            << "the broken rule should stop level " << LevelName() << " and open the offer of a second chance";
    }
}
