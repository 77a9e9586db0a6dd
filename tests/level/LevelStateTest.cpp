// Pausing, level numbers, boosters, outfits, unlimited hearts, ads between levels and testers who skip levels.
#include <gtest/gtest.h>

#include <algorithm>
#include <functional>
#include <memory>
#include <string>
#include <utility>

#include "app/MyFirebase.h"
#include "kitchen/Foods.h"
#include "level/LevelState.h"
#include "platform/base/Calendar.h"
#include "platform/storage/KeyValueStore.h"
#include "state/Advertising.h"
#include "state/AppHooks.h"
#include "state/Common.h"
#include "state/GameConstan.h"
#include "state/GameData.h"
#include "state/GameSetting.h"
#include "state/Hearts.h"
#include "state/ImmortalHeart.h"
#include "state/LevelRules.h"
#include "state/TestButton.h"
#include "state/UserDataSyncTask.h"
#include "support/RecordedAnalytics.h"

namespace {
// Sets global level state, calls the level's functions and checks what they return, store or
// report. The fixture clears the settings, shared values, sync data and storage both before and
// after a test, so a test sets only the fields it depends on. Hooks, clock and analytics are
// swapped for lambdas or a recorder that work on the test's own local variables. The fixture puts
// back the hooks and the clock, while the booster test has to put back the analytics itself.
class LevelState : public testing::Test {
  protected:
    LevelState() { Reset(); }
    ~LevelState() override {
        Reset();
        AppHooks = previousHooks;
        // A test's clock may read a local variable by reference, so it must be gone before the
        // next test asks for the time.
        SetClock(nullptr);
    }
    static void Reset() {
        GameSetting = {};
        Common = {};
        UserDataSyncTask = {};
        Storage().DeleteAll();
    }

    // Copied before the constructor's body runs, so it holds the hooks as they were before the
    // test replaced them.
    AppHooksState previousHooks = AppHooks;
};

TEST_F(LevelState, OneUnpauseEndsSeveralPauses) {
    // An unpause with nothing paused must not be saved up and cancel the pause that follows.
    UnPauseGame();
    OnPauseGame();
    OnPauseGame();
    EXPECT_TRUE(GameSetting.isOnPause);
    UnPauseGame();
    EXPECT_FALSE(GameSetting.isOnPause);
}

TEST_F(LevelState, LevelsHaveTheRightNumberAndScore) {
    struct Case {
        int world, restaurant, level;
        int levelInRestaurant;  // 0 if the restaurant isn't in this world
    };
    // Level numbers run on through the restaurants of a world. Level 60 is the 30th of restaurant
    // 5, so 30 levels of world 2 come before it. The last two cases pair a restaurant with a world
    // it isn't in.
    for (auto [world, restaurant, level, levelInRestaurant] :
         {Case{1, 1, 7, 7}, Case{1, 3, 41, 1}, Case{2, 5, 60, 30}, Case{3, 9, 61, 1}, Case{1, 5, 41, 0},
          Case{0, 1, 1, 0}}) {
        GameSetting.IDWorldMap = world;
        GameSetting.IDRestaurant = restaurant;
        GameSetting.Num_Levels = level;
        EXPECT_EQ(CheckLevelRest(), levelInRestaurant) << world << ", " << restaurant;
    }
    GameSetting.GOAL = 12;
    // A coin scores one point, a dish or like ten.
    for (auto [goal, score] : {std::pair{CoinGoal, 12}, {DishGoal, 120}, {LikeGoal, 120}, {GoalNumber{}, 0}}) {
        GameSetting.Type_Level = goal;
        EXPECT_EQ(getScore(), score) << "goal " << goal;
    }
    // Short numbers are padded to four digits, but a longer one must not be cut.
    for (auto [level, text] : {std::pair{0, "0000"}, {7, "0007"}, {1234, "1234"}, {12345, "12345"}})
        EXPECT_EQ(GetLevelTrackingFormat(level), text);
}

TEST_F(LevelState, TheUseOfChosenBoostersIsRecorded) {
    RecordedEvents recorded;
    // The old analytics are kept to be put back below. The test uses only EXPECT, which doesn't
    // return on failure, so that line is always reached.
    auto previousAnalytics = std::exchange(TheAnalytics(), std::make_unique<RecordedAnalytics>(recorded));
    MyFirebase = {};
    MyFirebase.IsFirebaseReady();
    recorded.startCallback(true);  // starts the analytics
    GameData.boostPrice = 0;       // none left; a new player has three of each booster
    GameSetting.isNofire = GameSetting.isNoPrice = GameSetting.isUsingSpeed = true;  // the chosen boosters: 1, 3, 4
    OnUseBoostLevelscreen();
    // Booster 1 goes from 3 to 2, the timer wasn't chosen and keeps its 3, and an empty stock must
    // stay at 0 instead of becoming -1.
    EXPECT_EQ(GameData.boostNoFire, 2);
    EXPECT_EQ(GameData.boostTimer, 3);
    EXPECT_EQ(GameData.boostPrice, 0);
    // The event is sent even for booster 3, boostPrice, although the player had none.
    for (const char* booster : {"1", "3", "4"})
        EXPECT_EQ(std::ranges::count_if(
                      recorded.events,
                      [&](auto& event) { return event.starts_with("UseBoost_" + std::string(booster)); }),
                  1)
            << "booster " << booster;
    EXPECT_TRUE(std::ranges::any_of(recorded.events, [](auto& event) {
        return event.starts_with("BOOST=") && event.find(R"("Nofire":2)") != event.npos;
    })) << "the analytics should also say how many boosters are left";
    TheAnalytics() = std::move(previousAnalytics);
    MyFirebase = {};
    // The whole text is compared, so the timer, which wasn't used, must not appear among the data
    // to sync.
    EXPECT_EQ(UserDataSyncTask.DataNeedSync.Serialize(), R"({"BossterPrice":0,"BossterNofire":2})");

    Common.TimeWalkChar = 0.1f;    // seconds per step
    GameSetting._boostSpeed = 50;  // with the booster, a step takes 50% of the usual time
    // 0.1 s * 50 / 100 = 0.05 s. The result goes to a field of its own, and the walking time is
    // only read.
    UsingBoostSpeed();
    EXPECT_FLOAT_EQ(Common.TimeRunChar, 0.05f);
}

TEST_F(LevelState, TheOutfitInUseGivesOneBonus) {
    constexpr int BonusPercent = 20;
    Common.TimeWalkChar = 0.5f;  // seconds per step of the chef
    GameSetting.TIME_CUS = 20;   // a guest's patience
    struct Case {
        const char* bonusKey;
        float savedSeconds, extraPatience, extraTipPercent;
    };
    // The bonus is 20% of the base value: 0.5 s * 0.2 = 0.1 s per step, and 20 s * 0.2 = 4 s of
    // patience. For tips, the percentage itself is returned. The zeros check that a bonus of one
    // kind doesn't leak into the others.
    for (auto [bonusKey, savedSeconds, extraPatience, extraTipPercent] :
         {Case{"DELTA_SPEED_CHARACTER_BURGER", 0.1f, 0, 0}, Case{"DELTA_CUSTOMER_PATIENCE_BURGER", 0, 4, 0},
          Case{"DELTA_TIPS_BURGER", 0, 0, 20}, Case{"", 0, 0, 0}}) {
        Storage().SetString("TYPE_USE_BURGER", bonusKey);  // the bonus of the outfit that the chef wears
        for (bool isInt : {true, false}) {                 // either type must work
            isInt ? Storage().SetInt(bonusKey, BonusPercent) : Storage().SetFloat(bonusKey, BonusPercent);
            EXPECT_FLOAT_EQ(GameData.OnGetDeltaSpeed(), savedSeconds) << bonusKey;
            EXPECT_FLOAT_EQ(GameData.OnGetDeltaTimeWait(), extraPatience) << bonusKey;
            EXPECT_FLOAT_EQ(GameData.OnGetDeltaTipCombo(), extraTipPercent) << bonusKey;
        }
    }
    // These functions call an outfit a character.
    EXPECT_FALSE(GameData.IsBoughtCharacter(2));
    GameData.OnSaveBoughtCharacter(2);
    EXPECT_TRUE(GameData.IsBoughtCharacter(2));
}

TEST_F(LevelState, UnlimitedHeartsLastUntilTheLatestEnd) {
    DateTime start = DateTime::Of(2026, 3, 1, 12), now = start;
    // The clock reads the variable by reference, so each assignment to it below moves the time.
    SetClock([&] { return now; });
    EXPECT_FALSE(CheckImmortalHeart());
    // Runs from 12:00 to 14:00. The 30 minutes added at 13:00 would end at 13:30, so the later end
    // has to stay.
    AddTimeInfinity(120);  // minutes
    now = start + 60 * 60;
    AddTimeInfinity(30);  // would end sooner
    EXPECT_EQ(HeartMinutesToGrant(30), 120)
        << "a shorter reward should be extended to the full length of the running period";
    // Exactly 14:00. The last second still counts, and one second later the period is over.
    now = start + 120 * 60;
    EXPECT_TRUE(CheckImmortalHeart());
    EXPECT_FALSE(TakeHeart()) << "a lost level should cost no heart";
    // With no hearts left, only the running period can allow play.
    GameConstan.SetHeart(0);
    EXPECT_TRUE(CanPlay());
    now = now + 1;
    EXPECT_FALSE(CheckImmortalHeart());
    EXPECT_EQ(HeartMinutesToGrant(30), 30);

    Storage().DeleteKey("TimeImmortalHeart");  // without it, unlimited hearts last 30 minutes
    now = start + 30 * 60;
    EXPECT_TRUE(CheckImmortalHeart());
}

TEST_F(LevelState, AWrongTimeGivesNoUnlimitedHearts) {
    SetClock([] { return DateTime::Of(2026, 3, 1, 12); });
    for (const char* wrong : {"soon", "2031-01-01 00:00:00"}) {  // damaged; stored while the clock was wrong
        // Neither value may count as a running period, and neither may keep a new reward from
        // starting one.
        Storage().SetString("ImmortalHeart", wrong);
        EXPECT_FALSE(CheckImmortalHeart()) << wrong;
        AddTimeInfinity(10);
        EXPECT_TRUE(CheckImmortalHeart()) << wrong;
    }
}

TEST_F(LevelState, AnAdShowsOnlyAfterEnoughLevels) {
    int shownAds = 0, reportedAds = 0;
    bool isAdReady = true;
    AppHooks.LogAppEvent = [&](const std::string&, int) { ++reportedAds; };
    // The callback runs only if an ad really starts. Reporting the ad and resetting the level
    // counter must both wait for it.
    AppHooks.ShowInterstitial = [&](const std::string&, const std::function<void()>& onStart) {
        if (isAdReady) {
            ++shownAds;
            onStart();
        }
    };
    GameSetting.State_AdsWin = 1;
    struct Case {
        int levelsEnded, adsOn;
        bool isAdLoaded, hasPaid, isShown;
    };
    // The first two rows show the limit: no ad after 3 levels, one after 4. The other rows each
    // change one condition of the second row, which is enough to stop the ad.
    for (auto [levelsEnded, adsOn, isAdLoaded, hasPaid, isShown] :
         {Case{3, 1, true, false, false}, Case{4, 1, true, false, true}, Case{4, 1, false, false, false},
          Case{4, 0, true, false, false}, Case{4, 1, true, true, false}}) {
        isAdReady = isAdLoaded;
        shownAds = reportedAds = 0;
        // MaxAdsEndgameTemp counts the levels since the last ad. Three of them (Ads_Num) go without one.
        GameSetting.MaxAdsEndgameTemp = levelsEnded;
        GameSetting.Ads_On = adsOn;
        // Nothing in the loop deletes this key, so the case with a paying player must stay last.
        if (hasPaid) Storage().SetInt("NoAds", 1);
        showAdsGameWin("GameWin");
        EXPECT_EQ(shownAds, isShown ? 1 : 0);
        EXPECT_EQ(reportedAds, shownAds);
        // Without an ad the count is kept, so the next level can try again.
        EXPECT_EQ(GameSetting.MaxAdsEndgameTemp, isShown ? 0 : levelsEnded);
    }
}

TEST_F(LevelState, KnownFoodsStayIfANewVersionIntroducesThemLater) {
    constexpr int Food = 8, PlayerLevel = 28;
    GameSetting.IDRestaurant = 2;
    GameSetting.IDWorldMap = 1;
    // The food now unlocks at level 32, but the player is at 28, so only the mark set below can
    // make it available.
    GameSetting.UnlockFood[Food] = 32;
    GameSetting.Num_Levels = PlayerLevel;
    Storage().SetInt("Levels1", PlayerLevel);
    EXPECT_FALSE(IsFoodUnlocked(Food));
    MarkFoodIntroduced(Food);
    EXPECT_TRUE(IsFoodUnlocked(Food));
    // Level 20 comes before level 28, where the food was marked, so the mark must not apply here.
    GameSetting.Num_Levels = 20;
    EXPECT_FALSE(IsFoodUnlocked(Food)) << "levels that the player returns to should be as they were";
}

TEST_F(LevelState, TestersGetWhatSkippedLevelsUnlock) {
    constexpr const char* RuleTutorialKey = "IsFinish1";  // stored from level 40 on
    GameSetting.LevBossterNofire = 6;
    GameSetting.LevBossterTimer = 9;  // the levels that unlock these boosters
    Storage().SetInt("BossterNofire", 1);
    UsingTestButton(40);
    EXPECT_FALSE(Storage().HasKey(RuleTutorialKey))
        << "nothing should be stored until the tester has used the \"unlock\" button";
    GameSetting.isUnlockAll = true;
    // Level 8 lies between the limits: past 6, but before 9 and 40. So only part of what level 40
    // brings may be stored.
    UsingTestButton(8);
    EXPECT_TRUE(Storage().HasKey("TutorialUpgrade"));
    EXPECT_FALSE(Storage().HasKey("BossterTimer") || Storage().HasKey(RuleTutorialKey));
    EXPECT_EQ(GameData.boostNoFire, 1)
        << "the stock of a booster that the player already has should stay the same";
    UsingTestButton(40);
    EXPECT_TRUE(Storage().HasKey("BossterTimer") && Storage().HasKey(RuleTutorialKey));
}
}  // namespace
