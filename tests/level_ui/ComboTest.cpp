#include <gtest/gtest.h>

#include "level_ui/Combo.h"

TEST(Combo, PaysForDishesServedInQuickSuccession) {
    struct Case {
        int dishes, coins;
        float drainedFraction;  // how much of the clock has run down when the combo ends
    };
    // From the fifth dish on, a combo ends before its clock has run out.
    for (auto [dishes, coins, drainedFraction] : {Case{1, 0, 1}, Case{2, 0, 1}, Case{3, 5, 1}, Case{4, 10, 1},
                                                  Case{5, 15, 0.5f}, Case{6, 15, 0.2f}, Case{9, 15, 0.2f}}) {
        Combo combo;  // RunClock() returns the combo's `count` when it ends, and 0 before
        for (int i = 0; i < dishes; ++i) {
            combo.CountDish();
            if (i + 1 < dishes) {
                EXPECT_EQ(combo.RunClock(0.1f), 0) << "the combo should go on";
            }
        }
        EXPECT_EQ(combo.RunClock(drainedFraction - 0.01f), 0) << dishes;
        EXPECT_EQ(Combo::CoinsFor(combo.RunClock(0.02f)), coins) << dishes;
        EXPECT_EQ(combo.count, dishes > Combo::MaxCount ? 1 : 0)
            << "a combo of one dish should follow only if dishes were served beyond the maximum";
    }
}
