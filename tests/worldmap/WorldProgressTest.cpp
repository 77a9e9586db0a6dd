/*
 * Checks which level or restaurant a player is led to next, using nothing but plain WorldProgress
 * values. ProgressAt() builds a typical player, each test changes the few fields that matter, and
 * the answers of the query methods are compared with the expected numbers. An answer of 0 means
 * that nothing should open or that nothing is left to win.
 */
#include <gtest/gtest.h>

#include <set>

#include "worldmap/WorldProgress.h"

namespace {
// All levels before the current one are won with one star. The player has their keys, except those in
// `missingKeys`. `nextGate` is the first level behind the gate.
WorldProgress ProgressAt(int currentLevel, int nextGate, std::set<int> missingKeys = {}) {
    WorldProgress progress;
    progress.currentLevel = currentLevel;
    progress.nextGate = nextGate;
    progress.openRestaurants = {1, 2, 3};
    // Level n is at index n - 1. ProgressAt(5, 11) gives one star to stars[0] to stars[3], while
    // level 5 and the later ones keep 0.
    progress.stars.assign(70, 0);
    for (int level = 1; level < currentLevel; ++level) {
        progress.stars[static_cast<size_t>(level) - 1] = 1;
        if (!missingKeys.contains(level)) progress.levelsWithWonKey.insert(level);
    }
    // The count doesn't follow the set by itself, so tests that add a key afterwards must raise it
    // too.
    progress.keyCount = static_cast<int>(progress.levelsWithWonKey.size());
    return progress;
}

TEST(WorldProgress, TheRightLevelOpensByItself) {
    struct Case {
        const char* situation;
        WorldProgress progress;
        int lastPlayed, levelToOpen;  // 0: none
    };
    // The player has also won level 70, the last one.
    WorldProgress withoutOneKey = ProgressAt(70, 71, {66});
    // Levels 1 to 69 without 66 give 68 keys, and level 70 brings the 69th.
    withoutOneKey.stars[69] = 1;
    withoutOneKey.levelsWithWonKey.insert(70);
    withoutOneKey.keyCount = 69;
    WorldProgress withAllKeys = withoutOneKey;
    withAllKeys.levelsWithWonKey.insert(66);
    withAllKeys.keyCount = 70;
    // When currentLevel equals nextGate, missing keys decide: with 14 and 17 missing, the lower
    // one opens, and with all 20 keys it is level 21 behind the gate.
    for (auto& [situation, progress, lastPlayed, levelToOpen] : {
             Case{"a new player", ProgressAt(1, 11), 0, 1},
             Case{"just won", ProgressAt(5, 11), 4, 5},
             Case{"lost the current level", ProgressAt(5, 11), 5, 5},
             Case{"replayed a level far back", ProgressAt(25, 31), 3, 0},
             Case{"the gate lacks keys of the last ten levels", ProgressAt(21, 21, {14, 17}), 20, 14},
             Case{"the gate lacks a key from long ago", ProgressAt(21, 21, {4}), 20, 4},
             Case{"the gate can be opened", ProgressAt(21, 21), 20, 21},
             Case{"won a missing key of an earlier level", ProgressAt(20, 21), 15, 20},
             Case{"won the last level with a key missing", withoutOneKey, 70, 66},
             Case{"won the last level with all keys", withAllKeys, 70, 0},
         })
        EXPECT_EQ(progress.LevelToOpen(lastPlayed), levelToOpen) << situation;
}

TEST(WorldProgress, ButtonsLeadToLevelsWithSomethingLeftToWin) {
    EXPECT_EQ(ProgressAt(14, 21).LevelOfNextKey(), 14);
    EXPECT_EQ(ProgressAt(21, 21, {13}).LevelOfNextKey(), 13);
    // Key 13 is missing in both cases, but quick play goes back for it only when the gate stops
    // the player.
    EXPECT_EQ(ProgressAt(14, 21, {13}).QuickPlayLevel(), 14);
    EXPECT_EQ(ProgressAt(21, 21, {13}).QuickPlayLevel(), 13);
    EXPECT_EQ(ProgressAt(21, 21, {3}).LevelToUnlockRestaurant(), 3);
    EXPECT_EQ(ProgressAt(15, 21).LevelToUnlockRestaurant(), 15);

    WorldProgress end = ProgressAt(70, 71);  // the last level was never won
    EXPECT_EQ(end.QuickPlayLevel(), 70);
    end.stars.assign(70, 3);
    end.levelsWithWonKey.insert(70);
    end.keyCount = 70;
    EXPECT_EQ(end.QuickPlayLevel(), 0);
    end.stars[11] = 2;
    end.stars[40] = 2;  // levels 12 and 41
    EXPECT_EQ(end.QuickPlayLevel(), 41);
    // Level 41 is closer to 30 than level 12 is (11 levels against 18), but a lower level comes
    // first.
    EXPECT_EQ(end.LevelWithMoreToWin(30), 12);
    EXPECT_EQ(end.LevelWithMoreToWin(5), 12) << "without a lower level, the next higher one should be chosen";
}

TEST(WorldProgress, ARestaurantOpensWithTheGateBeforeIt) {
    WorldProgress progress = ProgressAt(11, 11);
    progress.openRestaurants = {1};
    EXPECT_EQ(progress.RestaurantToOpen(), 2);
    // The set still holds ten keys, so this shows that keyCount decides.
    progress.keyCount = 9;
    EXPECT_EQ(progress.RestaurantToOpen(), 0) << "the gate should need all ten keys";

    progress = ProgressAt(1, 11);  // the first restaurant of a later world needs no keys
    progress.world = 2;
    progress.openRestaurants = {1};
    EXPECT_EQ(progress.RestaurantToOpen(), 4);
    EXPECT_TRUE(progress.MustOpenFirstRestaurant());
    EXPECT_EQ(progress.LevelToOpen(0), 0) << "no level should open before the restaurant does";
}
}  // namespace
