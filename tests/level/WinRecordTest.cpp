// The lasting effects of winning and losing.
#include "level/WinRecord.h"

#include "level/LevelResult.h"
#include "platform/base/Calendar.h"
#include "platform/storage/KeyValueStore.h"
#include "state/GameSetting.h"
#include "state/Hearts.h"
#include "state/LevelProgress.h"
#include "state/Restaurants.h"

namespace {
class Results : public testing::Test {
  protected:
    Results() { GameSetting = {}, Storage().DeleteAll(); }
    ~Results() override {
        GameSetting = {}, Storage().DeleteAll();
        SetNow(nullptr);
    }

    static void Win(int world, int level, int rank) {
        GameSetting.IDWorldMap = world;
        GameSetting.IDRestaurant = RestaurantOfLevel(world, level)->id;
        GameSetting.Num_Levels = level, GameSetting.RankLevel = rank;
        RecordWin();
    }
};
}

TEST_F(Results, ALevelPaysForWhatWasEarned) {
    struct Case {
        int type;
        bool doubled, won;
        int dishes, combo, decoration, bin, played, coins;
    };
    for (auto& c : {
             Case{2, false, true, 7, 15, 4, 10, 0, 79},
             Case{2, true, true, 7, 15, 4, 10, 0, 149},
             Case{3, false, false, 7, 15, 4, 10, 0, 75},  // decoration pays only for a win
             Case{2, false, true, 3, 5, 0, 40, 0, 0},     // the bin never costs more than the level earned
             Case{1, true, true, 7, 15, 4, 10, 180, 180},  // coins earned while playing already include everything
             Case{1, false, false, 0, 0, 0, 12, -12, 0},
         }) {
        GameSettingState level;
        level.Type_Level = c.type, level.isNoPrice = c.doubled;
        level.Current_Dishes = level.Current_Likes = c.dishes;
        level.Coins_Combo = c.combo, level.Coins_DecoBonus = c.decoration, level.Coins_Recycle = c.bin;
        level.Current_Coins = c.played;
        EXPECT_EQ(LevelCoins(level, c.won), c.coins) << c.type << ", " << c.dishes;
    }
}

TEST_F(Results, AWinOpensTheNextLevelButNeverClosesOne) {
    struct Case {
        int world, newest, level, rank, opened;
        const char* farthest;
    };
    for (auto& c : {
             Case{1, 0, 1, 1, 2, "2-1"},
             Case{2, 15, 15, 1, 16, "86-1"},
             Case{2, 40, 12, 2, 40, ""},
             Case{1, 69, 70, 1, 70, "70-1"},
             Case{1, 70, 70, 2, 70, ""},
             Case{3, 89, 90, 3, 90, "250-3"},
         }) {
        Storage().DeleteAll();
        std::string world = std::to_string(c.world);
        if (c.newest) Storage().SetInt("Levels" + world, c.newest);
        Win(c.world, c.level, c.rank);
        EXPECT_EQ(LevelProgress::CurrentLevel(c.world), c.opened) << world << "-" << c.level;
        EXPECT_EQ(Storage().GetString("MAX_LEVEL"), c.farthest) << world << "-" << c.level;
        EXPECT_EQ(LevelProgress::Rank(c.world, c.level), c.rank);
        EXPECT_EQ(Storage().GetInt("CurrentStarWorld" + world), 1);
    }
}

TEST_F(Results, AWinClearsTheNewsOfALostHeart) {
    Storage().SetInt(HeartHeld, 1);
    Win(1, 2, 1);
    EXPECT_FALSE(Storage().HasKey(HeartHeld));
}

TEST_F(Results, KeyAndCardAreGivenOnceAndOnlyWithTheirStar) {
    GameSetting.IndexRankKey = 2, GameSetting.IndexRankCard = 2;
    Win(2, 7, 1);
    EXPECT_EQ(LevelProgress::Keys(2) + LevelProgress::Cards(), 0);
    Win(2, 7, 2);
    EXPECT_TRUE(GameSetting.isShowKey && GameSetting.isShowCard);
    Win(2, 7, 2);  // possible if the saved game was restored in between
    EXPECT_EQ(LevelProgress::Keys(2), 1);
    EXPECT_EQ(LevelProgress::Cards(), 1);
    EXPECT_EQ(LevelProgress::Keys(1), 0) << "keys belong to one world";
}

TEST_F(Results, EveryWinFeedsThePiggyBankUntilItIsFullOrExpires) {
    GameSetting.OpenPiggy = 1, GameSetting.TimePiggy = 2;
    GameSetting.GemPiggyMin = 10, GameSetting.GemPiggyMax = 100;
    GameSetting.GemColPiggy1 = 4, GameSetting.GemColPiggy2 = 10;
    DateTime now = DateTime::Of(2026, 6, 1, 12);
    SetNow([&] { return now; });
    for (auto [before, after] : {std::pair{0, 4}, {8, 12}, {12, 22}, {95, 100}, {100, 100}}) {
        Storage().SetInt("gemCollect", before);
        GameSetting.CollectPiggy = false;
        Win(1, 5, 1);
        EXPECT_EQ(Storage().GetInt("gemCollect"), after);
        EXPECT_EQ(GameSetting.CollectPiggy, after > before);
    }
    now = now + 7200;
    Win(1, 5, 1);
    EXPECT_TRUE(Storage().HasKey("Buy_piggy_bank"));
    now = now + -3600;  // the clock was ahead
    Win(1, 5, 1);
    EXPECT_FALSE(Storage().HasKey("Buy_piggy_bank"));
    Storage().SetString("COUNT_DOWN_TIMER_PIGGYBANK", (now + 86400 * 365).Text());  // started while the clock was wrong
    Win(1, 5, 1);
    now = now + 7200;
    Win(1, 5, 1);
    EXPECT_TRUE(Storage().HasKey("Buy_piggy_bank"));
    Win(1, 11, 1);  // a new restaurant comes with a new piggy bank
    EXPECT_FALSE(Storage().HasKey("Buy_piggy_bank"));
    EXPECT_EQ(Storage().GetInt("gemCollect"), 4);
}

TEST_F(Results, TheRightScreenFollowsAWin) {
    struct Case {
        bool online;
        int wins, rateEvery, offerEvery;
        const char* bought;
        AfterWin next;
    };
    for (auto& c : {
             Case{true, 3, 3, 0, "", AfterWin::Rating},
             Case{true, 3, 3, 3, "Rate", AfterWin::AlreadyDone},
             Case{true, 2, 3, 2, "", AfterWin::StarterPack},
             Case{false, 3, 3, 3, "", AfterWin::StarterPack},
             Case{true, 2, 3, 2, "BuyStaterPack", AfterWin::SpecialOffer},
             Case{true, 1, 3, 2, "", AfterWin::Map},
             Case{true, 2, 0, 0, "", AfterWin::Map},
         }) {
        Storage().DeleteAll();
        if (*c.bought) Storage().SetInt(c.bought, 1);
        GameSetting._showRate = GameSetting._showSP = c.wins;
        GameSetting.Rate_Num = c.rateEvery, GameSetting.SP_Num = c.offerEvery;
        GameSetting.SP_Res = GameSetting.SP_On = 1;
        EXPECT_EQ(TakeNextAfterWin(c.online), c.next) << c.wins << ", " << c.bought;
        EXPECT_NE(TakeNextAfterWin(c.online), c.next == AfterWin::Map ? AfterWin::Rating : c.next)
            << "the count should start again";
    }
}
