// Tests how many coins a level earns, what a win stores and which screen follows a win.
#include <gtest/gtest.h>

#include <string>
#include <utility>

#include "level/LevelResult.h"
#include "level/WinRecord.h"
#include "platform/base/Calendar.h"
#include "platform/storage/KeyValueStore.h"
#include "state/GameSetting.h"
#include "state/Hearts.h"
#include "state/LevelProgress.h"
#include "state/Restaurants.h"

namespace {
class Results : public testing::Test {
  protected:
    Results() {
        GameSetting = {};
        Storage().DeleteAll();
    }
    ~Results() override {
        GameSetting = {};
        Storage().DeleteAll();
        SetClock(nullptr);
    }

    static void Win(int world, int level, int star) {
        GameSetting.IDWorldMap = world;
        GameSetting.IDRestaurant = RestaurantOfLevel(world, level)->id;
        GameSetting.Num_Levels = level;
        GameSetting.RankLevel = star;
        RecordWin();
    }
};
}

TEST_F(Results, ALevelEarnsTheRightNumberOfCoins) {
    struct Case {
        int goal;
        bool hasDoubleCoins, isWon;
        int dishesOrLikes, combo, decoration, binCost, coinCounter, expected;
    };
    // A dish or a like earns 10 coins, or 20 with the booster that doubles coins.
    for (auto& c : {
             Case{DishGoal, false, true, 7, 15, 4, 10, 0, 79},   // 7 * 10 + 15 + 4 - 10
             Case{DishGoal, true, true, 7, 15, 4, 10, 0, 149},   // 7 * 20 + 15 + 4 - 10
             Case{LikeGoal, false, false, 7, 15, 4, 10, 0, 75},  // decorations earn coins only with a win
             Case{DishGoal, false, true, 3, 5, 0, 40, 0, 0},  // the bin never costs more than the level earns
             Case{CoinGoal, true, true, 7, 15, 4, 10, 180, 180},  // the coin counter already includes everything
             Case{CoinGoal, false, false, 0, 0, 0, 12, -12, 0},  // never less than 0
         }) {
        GameSetting = {};
        GameSetting.Type_Level = c.goal;
        GameSetting.DoubleCoins() = c.hasDoubleCoins;
        (c.goal == LikeGoal ? GameSetting.Current_Likes : GameSetting.Current_Dishes) = c.dishesOrLikes;
        GameSetting.Coins_Combo = c.combo;
        GameSetting.Coins_DecoBonus = c.decoration;
        GameSetting.Coins_Recycle = c.binCost;
        GameSetting.Current_Coins = c.coinCounter;
        EXPECT_EQ(LevelCoins(c.isWon), c.expected)
            << "goal " << c.goal << ", " << c.dishesOrLikes << " dishes or likes";
    }
}

TEST_F(Results, AWinUnlocksTheNextLevelAndLocksNone) {
    struct Case {
        int world, currentLevel, wonLevel, star, nextCurrentLevel;  // currentLevel 0: none stored yet
        // "86-1": a win of star 1 unlocked level 86, counted through all worlds. Empty: the win unlocked no level.
        const char* unlockedLevel;
    };
    for (auto& c : {
             Case{1, 0, 1, 1, 2, "2-1"},
             Case{2, 15, 15, 1, 16, "86-1"},
             Case{2, 40, 12, 2, 40, ""},
             Case{1, 69, 70, 1, 70, "70-1"},  // world 1 has no level 71 to unlock
             Case{1, 70, 70, 2, 70, ""},
             Case{3, 89, 90, 3, 90, "250-3"},
         }) {
        Storage().DeleteAll();
        std::string world = std::to_string(c.world);
        if (c.currentLevel) Storage().SetInt("Levels" + world, c.currentLevel);
        Win(c.world, c.wonLevel, c.star);
        EXPECT_EQ(LevelProgress::CurrentLevel(c.world), c.nextCurrentLevel) << world << "-" << c.wonLevel;
        EXPECT_EQ(Storage().GetString("MAX_LEVEL"), c.unlockedLevel) << world << "-" << c.wonLevel;
        EXPECT_EQ(LevelProgress::StarsWon(c.world, c.wonLevel), c.star);
        EXPECT_EQ(Storage().GetInt("CurrentStarWorld" + world), 1)
            << "a win should add one star to its world";
        const int award = RestaurantOfLevel(c.world, c.wonLevel)->achievement;
        EXPECT_EQ(Storage().GetInt("ScoreType" + std::to_string(award)), 1)
            << "a win should count towards the award of its restaurant";
    }
}

TEST_F(Results, AWinClearsTheNoticeOfALostHeart) {
    Storage().SetInt(HeldHeartKey, 1);  // if this key remained, the map would report a lost heart
    Win(1, 2, 1);
    EXPECT_FALSE(Storage().HasKey(HeldHeartKey));
}

TEST_F(Results, KeyAndCardAreGivenOnceAndOnlyWithTheirStar) {
    GameSetting.IndexRankKey = 2;
    GameSetting.IndexRankCard = 2;  // the second star gives both
    Win(2, 7, 1);
    EXPECT_EQ(LevelProgress::KeyCount(2) + LevelProgress::CardCount(), 0);
    Win(2, 7, 2);
    EXPECT_TRUE(GameSetting.isShowKey && GameSetting.isShowCard);
    Win(2, 7, 2);  // possible if an older saved game was restored in between
    EXPECT_EQ(LevelProgress::KeyCount(2), 1);
    EXPECT_EQ(LevelProgress::CardCount(), 1);
    EXPECT_EQ(LevelProgress::KeyCount(1), 0) << "a key should count only in its own world";
}

TEST_F(Results, WinsFillThePiggyBankUntilItExpires) {
    constexpr const char* EndedKey = "Buy_piggy_bank";  // set when the piggy bank expires or is bought
    constexpr int Hour = 3600;
    GameSetting.OpenPiggy = 1;
    GameSetting.TimePiggy = 2;  // on offer for 2 hours
    GameSetting.GemPiggyMin = 10;
    GameSetting.GemPiggyMax = 100;
    GameSetting.GemColPiggy1 = 4;   // gems for a win, below GemPiggyMin
    GameSetting.GemColPiggy2 = 10;  // the same, above it
    DateTime now = DateTime::Of(2026, 6, 1, 12);
    SetClock([&] { return now; });
    for (auto [before, after] : {std::pair{0, 4}, {8, 12}, {12, 22}, {95, 100}, {100, 100}}) {
        Storage().SetInt("gemCollect", before);
        GameSetting.CollectPiggy = false;
        Win(1, 5, 1);
        EXPECT_EQ(Storage().GetInt("gemCollect"), after) << "from " << before;
        EXPECT_EQ(GameSetting.CollectPiggy, after > before) << "from " << before;
    }
    now = now + 2 * Hour;
    Win(1, 5, 1);
    EXPECT_TRUE(Storage().HasKey(EndedKey));
    now = now + -Hour;  // the clock was wrong and has been set back
    Win(1, 5, 1);
    EXPECT_FALSE(Storage().HasKey(EndedKey));
    // The piggy bank was started while the clock was a year ahead.
    Storage().SetString("COUNT_DOWN_TIMER_PIGGYBANK", (now + 365 * 24 * Hour).ToString());
    Win(1, 5, 1);
    now = now + 2 * Hour;
    Win(1, 5, 1);
    EXPECT_TRUE(Storage().HasKey(EndedKey));
    Win(1, 12, 1);
    EXPECT_TRUE(Storage().HasKey(EndedKey));
    Win(1, 11, 1);  // a win in the first level of a restaurant starts another piggy bank
    EXPECT_FALSE(Storage().HasKey(EndedKey));
    EXPECT_EQ(Storage().GetInt("gemCollect"), 4);
}

TEST_F(Results, TheRightScreenFollowsAWin) {
    struct Case {
        bool online;
        int wins, ratingInterval, offerInterval;  // in wins
        const char* storedKey;                    // exists if the player has already rated or bought
        AfterWin expected;
    };
    for (auto& c : {
             Case{true, 3, 3, 0, "", AfterWin::Rating},
             Case{true, 3, 3, 3, "Rate", AfterWin::AlreadyRatedOrBought},
             Case{true, 2, 3, 2, "", AfterWin::StarterPack},
             Case{false, 3, 3, 3, "", AfterWin::StarterPack},
             Case{true, 2, 3, 2, "BuyStaterPack", AfterWin::SpecialOffer},
             Case{true, 1, 3, 2, "", AfterWin::Map},
             Case{true, 2, 0, 0, "", AfterWin::Map},
         }) {
        Storage().DeleteAll();
        if (*c.storedKey) Storage().SetInt(c.storedKey, 1);
        GameSetting._showRate = GameSetting._showSP = c.wins;
        GameSetting.Rate_Num = c.ratingInterval;
        GameSetting.SP_Num = c.offerInterval;
        GameSetting.SP_Res = GameSetting.SP_On = 1;  // the starter pack is on offer
        EXPECT_EQ(ChooseScreenAfterWin(c.online), c.expected) << c.wins << " wins, " << c.storedKey;
        // Without another win, the same screen must not follow again. The map must not turn into a rating request.
        EXPECT_NE(ChooseScreenAfterWin(c.online), c.expected == AfterWin::Map ? AfterWin::Rating : c.expected)
            << "the count of wins should start again";
    }
}
