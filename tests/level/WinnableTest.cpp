// Whole shifts by real taps: what the balance tables ask can be reached in the real kitchen, and not by everybody.
#include "level/GameManage.h"
#include "platform/store/KeyValueStore.h"
#include "state/Items.h"
#include "state/LevelRules.h"
#include "support/Cook.h"
#include "support/Shift.h"

namespace {
constexpr auto Usual = 0.7s, Slow = 1.2s;  // from tap to tap; a practised player needs half a second

// What a player has bought by then: with the second star everything once, with the third all there is.
int Owned(const Item& item, int level, int star) {
    if (item.kind == ItemKind::Decoration) return star == 3 ? 3 : 1;
    if (star > 1) return star;
    bool first = (item.kind == ItemKind::Pan && level >= 5) || (item.kind == ItemKind::Machine && level >= 6);
    return first ? 2 : 1;
}

struct DonutShift : Shift {
    DonutShift(int level, int star) : Shift(level, star, [=] { Prepare(level, star); }) {}

    static void Prepare(int level, int star) {
        for (auto lesson : {"Tutorial11", "Tutorial12", "TutorialTime", "TutorialLike", "TutorialItemBurn"})
            Store().SetInt(lesson, 1);
        for (const Item& item : Items)
            if (item.restaurant == 1) Store().SetInt(std::string(item.level), Owned(item, level, star));
    }
    static bool IsOver() {
        auto level = GameManage::Instance();
        return GameSetting.isGamewin || GameSetting.isShowChane || level->_endGame == GameManage::End::Shown;
    }
    bool IsWonBy(std::chrono::duration<double> thinks) {
        Cook(*this, thinks).PlayUntil(IsOver, 300s);
        return GameSetting.isGamewin;
    }
};

std::string Reached() {
    return "level " + LevelName() + ": " + std::to_string(GoalCount()) + " of " +
           std::to_string(GameSetting.GOAL) + (RuleBroken() ? ", rule broken" : "");
}

struct DonutShop : testing::TestWithParam<int> {};  // the star
INSTANTIATE_TEST_SUITE_P(Star, DonutShop, testing::Values(1, 2, 3), testing::PrintToStringParamName());
}

TEST_P(DonutShop, LevelsAreWon) {
    for (int level = 1; level <= 10; ++level) {
        DonutShift shift(level, GetParam());
        EXPECT_TRUE(shift.IsWonBy(Usual)) << Reached();
    }
}

TEST(DonutShop, SlowPlayersWinTheFirstLevelsAndMissTheLastPeak) {
    struct Row {
        int level, star;
        bool won;
    };
    for (auto [level, star, won] : {Row{1, 1, true}, {3, 1, true}, {5, 1, true}, {10, 3, false}}) {
        DonutShift shift(level, star);
        EXPECT_EQ(shift.IsWonBy(Slow), won) << Reached();
    }
}

TEST(DonutShop, ABrokenRuleStopsTheLevel) {
    struct Row {
        int level, star;
        std::vector<const char*> taps;
    };
    const Row rows[]{{5, 1, {"box-dough"}},                                       // burns
                     {8, 1, {"box-dough", "fryer-1", "trash-bin", "trash-bin"}},  // thrown away; the first time it warns
                     {2, 2, {}}};                                                 // nobody is served
    for (const Row& row : rows) {
        DonutShift shift(row.level, row.star);
        for (auto* place : row.taps) shift.Tap(place), shift.Advance(6s);
        EXPECT_TRUE(shift.AdvanceUntil([] { return GameSetting.isShowChane; }, 90s)) << LevelName();
        EXPECT_FALSE(GameSetting.isGamewin);
    }
}
