#include "worldmap/WorldProgress.h"

namespace {
// The player has the keys of all levels before `newest`, except those in `missing`.
WorldProgress At(int currentLevel, int gate, std::set<int> missing = {}) {
    WorldProgress now;
    now.currentLevel = currentLevel, now.nextGate = gate;
    now.openRestaurants = {1, 2, 3};
    now.stars.assign(70, 0);
    for (int level = 1; level < currentLevel; ++level) {
        now.stars[static_cast<size_t>(level) - 1] = 1;
        if (!missing.contains(level)) now.keysTaken.insert(level);
    }
    now.keys = static_cast<int>(now.keysTaken.size());
    return now;
}

TEST(WorldProgress, TheMapOpensTheRightLevelByItself) {
    struct Case {
        const char* situation;
        WorldProgress now;
        int playedLast, expected;
    };
    WorldProgress end = At(70, 71, {66});
    end.stars[69] = 1, end.keysTaken.insert(70), end.keys = 69;
    WorldProgress all = end;
    all.keysTaken.insert(66), all.keys = 70;
    for (auto& [situation, now, playedLast, expected] : {
             Case{"a new player", At(1, 11), 0, 1},
             Case{"just won", At(5, 11), 4, 5},
             Case{"lost the newest", At(5, 11), 5, 5},
             Case{"replayed a level far back", At(25, 31), 3, 0},
             Case{"the lock lacks keys of the last ten levels", At(21, 21, {14, 17}), 20, 14},
             Case{"the lock lacks a key from long ago", At(21, 21, {4}), 20, 4},
             Case{"the lock can be opened", At(21, 21), 20, 21},
             Case{"the last missing key was won while the newest level waits", At(20, 21, {}), 15, 20},
             Case{"the world ends with a key missing", end, 70, 66},
             Case{"the player has all keys of the world", all, 70, 0},
         })
        EXPECT_EQ(now.LevelToOpen(playedLast), expected) << situation;
}

TEST(WorldProgress, ButtonsLeadToLevelsThatStillHaveSomethingToGive) {
    EXPECT_EQ(At(14, 21).LevelOfNextKey(), 14);
    EXPECT_EQ(At(21, 21, {13}).LevelOfNextKey(), 13);
    EXPECT_EQ(At(14, 21, {13}).LevelOfQuickPlay(), 14);
    EXPECT_EQ(At(21, 21, {13}).LevelOfQuickPlay(), 13);
    EXPECT_EQ(At(21, 21, {3}).LevelForRestaurant(), 3);
    EXPECT_EQ(At(15, 21).LevelForRestaurant(), 0);

    WorldProgress end = At(70, 71);  // the last level was never won
    EXPECT_EQ(end.LevelOfQuickPlay(), 70);
    end.stars.assign(70, 3);
    end.keysTaken.insert(70), end.keys = 70;
    EXPECT_EQ(end.LevelOfQuickPlay(), 0);
    end.stars[11] = 2, end.stars[40] = 2;
    EXPECT_EQ(end.LevelOfQuickPlay(), 41);
    EXPECT_EQ(end.LevelToImprove(30), 12);
    EXPECT_EQ(end.LevelToImprove(5), 12) << "no lower level left: the next one above";
}

TEST(WorldProgress, ARestaurantOpensWithItsLockAndTheFirstOneOfAWorldRightAway) {
    WorldProgress now = At(11, 11);
    now.openRestaurants = {1};
    EXPECT_EQ(now.RestaurantToOpen(), 2);
    now.keys = 9;
    EXPECT_EQ(now.RestaurantToOpen(), 0);

    now = At(1, 11);
    now.world = 2;
    now.openRestaurants = {1};
    EXPECT_EQ(now.RestaurantToOpen(), 4);
    EXPECT_TRUE(now.WaitsForFirstRestaurant());
    EXPECT_EQ(now.LevelToOpen(0), 0);
}
}  // namespace
