// Plays whole shifts with real taps: the goals in the balance tables can be reached, but not by every player.
#include "state/LevelRules.h"
#include "support/Cook.h"
#include "support/KitchenShift.h"

namespace {
constexpr auto Usual = 0.7s, Slow = 1.2s;  // between taps; a practised player needs half a second

struct DonutShift : KitchenShift {
    DonutShift(int level, int star) : KitchenShift(1, level, star) {}
    bool IsWonWith(std::chrono::duration<double> pause) {
        Cook(*this, pause).PlayUntil(IsOver, 300s);
        return GameSetting.isGamewin;
    }
};

std::string Outcome() {
    return "level " + LevelName() + ": " + std::to_string(GoalCount()) + " of " +
           std::to_string(GameSetting.GOAL) + (RuleBroken() ? ", rule broken" : "");
}

struct DonutShop : testing::TestWithParam<int> {};  // by star
INSTANTIATE_TEST_SUITE_P(Star, DonutShop, testing::Values(1, 2, 3), testing::PrintToStringParamName());
}

TEST_P(DonutShop, EveryLevelCanBeWon) {
    for (int level = 1; level <= 10; ++level) {
        DonutShift shift(level, GetParam());
        EXPECT_TRUE(shift.IsWonWith(Usual)) << Outcome();
    }
}

TEST(DonutShop, SlowPlayersWinTheFirstLevelsButNotTheHardest) {
    struct Row {
        int level, star;
        bool won;
    };
    for (auto [level, star, won] : {Row{1, 1, true}, {3, 1, true}, {5, 1, true}, {10, 3, false}}) {
        DonutShift shift(level, star);
        EXPECT_EQ(shift.IsWonWith(Slow), won) << Outcome();
    }
}

TEST(DonutShop, ABrokenRuleStopsTheLevel) {
    struct Row {
        int level, star;
        std::vector<const char*> taps;
    };
    const Row rows[]{{5, 1, {"box-dough"}},                          // it burns
                     {8, 1, {"box-dough", "fryer-1", "trash-bin"}},  // it is thrown away
                     {2, 2, {}}};                                    // no guest is served
    for (const Row& row : rows) {
        DonutShift shift(row.level, row.star);
        for (auto* place : row.taps) shift.Tap(place), shift.Advance(6s);
        EXPECT_TRUE(shift.AdvanceUntil([&] { return shift.IsShown("second-chance"); }, 90s)) << LevelName();
    }
}
