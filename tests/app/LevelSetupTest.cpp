#include <gtest/gtest.h>

#include <array>

#include "app/LevelSetup.h"
#include "platform/base/Log.h"
#include "platform/storage/KeyValueStore.h"
#include "state/GameData.h"
#include "state/GameSetting.h"
#include "support/Playthrough.h"

TEST(LevelSetup, EveryAttemptStartsTheSame) {
    constexpr int Restaurant = 1, Level = 6, Star = 2;
    Playthrough play({.restaurant = Restaurant, .level = Level, .rank = Star});
    float patience = GameSetting.TIME_CUS;
    // Flowers make guests wait longer. Loading the level again must not add to that.
    Storage().SetInt("Res1_DecoFlower_Up", 3);
    ASSERT_TRUE(LoadLevel(Restaurant, Level, Star));
    const LevelSetting first = GameSetting;
    EXPECT_GT(first.TIME_CUS, patience);
    // As after a first attempt: the number of guests (CUS_NUM) has changed, two boosters were used in the level, and
    // two were chosen before it.
    GameSetting.CUS_NUM = 3;
    GameSetting.isUsingFaskcook = GameSetting.isUsedChanceBoost = GameSetting.isNofire =
        GameSetting.DoubleCoins() = true;
    GameData.boostNoFire = 0;  // the player has none left of the booster that isNofire chooses
    ASSERT_TRUE(LoadLevel(Restaurant, Level, Star));
    EXPECT_EQ(GameSetting.TIME_CUS, first.TIME_CUS);
    EXPECT_EQ(GameSetting.CUS_NUM, first.CUS_NUM);
    TheStage().Open("Donut");
    play.Advance(0.1s);
    EXPECT_FALSE(GameSetting.isUsingFaskcook || GameSetting.isUsedChanceBoost)
        << "boosters used in the first attempt should no longer be active";
    EXPECT_TRUE(GameSetting.DoubleCoins()) << "a chosen booster should stay chosen";
    EXPECT_FALSE(GameSetting.isNofire) << "a booster that has run out should be deselected";
}

TEST(LevelSetup, UnknownLevelsChangeNothing) {
    Playthrough play({.restaurant = 1, .level = 6, .rank = 2});
    const int guests = GameSetting.Max_Cus, goal = GameSetting.GOAL;
    // Restaurant 1 has 10 levels, each level 3 stars, and there are 11 restaurants.
    for (auto [restaurant, level, star] : {std::array{1, 11, 1}, {1, 6, 4}, {0, 1, 1}, {12, 1, 1}}) {
        EXPECT_FALSE(LoadLevel(restaurant, level, star)) << restaurant << "-" << level << "-" << star;
        EXPECT_FALSE(TakeLoggedErrors().empty()) << "the reason should be logged";
        EXPECT_EQ(GameSetting.Num_Levels, 6);
        EXPECT_EQ(GameSetting.Max_Cus, guests);
        EXPECT_EQ(GameSetting.GOAL, goal);
    }
}
