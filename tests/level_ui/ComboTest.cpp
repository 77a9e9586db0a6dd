#include "level_ui/Combo.h"

// Each dish is served well before the clock of the last one runs out.
TEST(Combo, PaysForDishesServedInQuickSuccession) {
    struct Case {
        int dishes, coins;
        float after;  // since the last dish, as a fraction of a full clock
    };
    for (auto [dishes, coins, after] : {Case{1, 0, 1}, Case{2, 0, 1}, Case{3, 5, 1}, Case{4, 10, 1},
                                        Case{5, 15, 0.5f}, Case{6, 15, 0.2f}, Case{9, 15, 0.2f}}) {
        Combo combo;
        for (int i = 0; i < dishes; ++i) {
            combo.Serve();
            if (i + 1 < dishes) {
                EXPECT_EQ(combo.Drain(0.1f), 0);
            }
        }
        EXPECT_EQ(combo.Drain(after - 0.01f), 0) << dishes;
        EXPECT_EQ(Combo::Coins(combo.Drain(0.02f)), coins) << dishes;
        EXPECT_EQ(combo.count, dishes > Combo::Max ? 1 : 0) << "only a combo past its maximum carries on";
    }
}
