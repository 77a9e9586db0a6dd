// Ends of a level and everything that opens over it, played by tapping.
#include "app/MyFirebase.h"
#include "level/GameManage.h"
#include "level/LevelState.h"
#include "level/UIGamePlayHandle.h"
#include "level_ui/BoostGameplay.h"
#include "level_ui/GoalFlight.h"
#include "platform/device/Device.h"
#include "platform/store/KeyValueStore.h"
#include "platform/text/Language.h"
#include "platform/widgets/Input.h"
#include "platform/widgets/Text.h"
#include "state/GameConstan.h"
#include "state/GameData.h"
#include "state/GameSetting.h"
#include "state/ImmortalHeart.h"
#include "state/LevelProgress.h"
#include "state/LevelRules.h"
#include "support/HeardStatistics.h"
#include "support/Look.h"
#include "support/Shift.h"
#include "ui_fx/FlyingRewards.h"
#include "ui_fx/UIPopup.h"

namespace {
constexpr int Win = 1, Lose = 2;

void Hide(bool hidden) {  // the game is out of sight
    for (auto& call : TheDevice().onBackground) call(hidden);
}

struct RunningLevel : Shift {
    explicit RunningLevel(int level = 4, int rank = 1) : Shift(level, rank) {}
    bool Sees(const std::string& screen, std::chrono::duration<double> within = 8s) {
        return AdvanceUntil([&] { return IsShown(screen); }, within);
    }
    void End(int how) { GameManage::Instance()->TestButton(how); }
    std::string Words(const std::string& node) { return Find<Text>(node)->Shown(); }
};
}

TEST(LevelScreens, TheGoalIsShownBeforeTheKitchenOpens) {
    Playthrough play({.restaurant = 1, .level = 5});
    EXPECT_TRUE(play.AdvanceUntil([&] { return play.IsShown("goal-panel"); }, 2s));
    EXPECT_FALSE(GameSetting.isStartGame);
    EXPECT_EQ(play.Find<Text>("goal-target")->Shown(), "9");
    EXPECT_EQ(play.Find<Text>("goal-rule")->Shown(), "Burn nothing");
    play.Advance(1s);
    play.Tap(Vec2{0, 0});  // he has read it
    play.Advance(0.7s);
    EXPECT_TRUE(GameSetting.isStartGame);
    EXPECT_FALSE(play.Find("goal-panel"));
}

// However fast the player goes on, he has his prizes once.
TEST(LevelScreens, AWinIsPaidExactlyOnce) {
    for (auto waits : {0.4s, 0.75s, 3.0s}) {
        RunningLevel play(4);
        int coins = GameConstan.GetCoin();
        GameSetting.Bonus3Star = 5;
        int gems = GameConstan.GetGem();
        play.End(Win);
        ASSERT_TRUE(play.Sees("button-continue"));
        play.Advance(waits);
        play.Tap("button-continue");
        play.Advance(1s);
        EXPECT_EQ(GameConstan.GetCoin(), coins + GameSetting.GOAL) << waits.count();
        EXPECT_EQ(GameConstan.GetGem(), gems + 5) << waits.count();
        EXPECT_EQ(LevelProgress::Rank(1, 4), 1);
    }
}

// Who closes the window while all cheer, or only looks away, has won all the same, and once.
TEST(LevelScreens, AWinCountsFromItsFirstMomentOn) {
    for (auto [cheered, comesBack] : {std::pair{0.1s, false}, {0.1s, true}, {1.5s, false}, {1.5s, true}}) {
        RunningLevel play(4);
        const int coins = GameConstan.GetCoin();
        play.End(Win);
        play.Advance(cheered);
        Hide(true);
        if (comesBack) {
            Hide(false);
            play.Advance(3s);
            EXPECT_FALSE(GameManage::Instance()->starWin->IsActive());
            play.Tap("button-continue");
            play.Advance(4s);
        }
        TheStage().Close();
        Hide(false);  // sounds are heard again
        EXPECT_EQ(LevelProgress::Rank(1, 4), 1);
        EXPECT_EQ(Store().GetInt("CurrentStarWorld1"), 1);
        EXPECT_EQ(GameConstan.GetCoin(), coins + GameSetting.GOAL);
        EXPECT_EQ(GameConstan.GetHeart(), 5);
    }
}

// The goal is reached and the time is up: only the chef has still to finish.
TEST(LevelScreens, AWinThatWaitsForTheChefCountsToo) {
    RunningLevel play(9);
    const int coins = GameConstan.GetCoin();
    GameSetting.*Goal()->count = GameSetting.GOAL;
    GameSetting.CUS_NUM = 1;
    ASSERT_TRUE(play.AdvanceUntil([] { return GameManage::Instance()->IsHandingOver(); }, 3s));
    Hide(true);
    EXPECT_EQ(LevelProgress::Rank(1, 9), 1);
    Hide(false);
    EXPECT_EQ(GameConstan.GetHeart(), 5);
    play.Advance(6s);
    EXPECT_FALSE(GameManage::Instance()->starWin->IsActive()) << "they cheer a second time";
    play.Tap("button-continue");
    play.Advance(4s);
    EXPECT_EQ(GameConstan.GetCoin(), coins + GameSetting.GOAL);
}

TEST(LevelScreens, APrizeTellsWhatItIsFor) {
    RunningLevel play;
    GameSetting.Bonus3Star = 5, GameSetting.Coins_DecoBonus = 4;
    play.End(Win);
    ASSERT_TRUE(play.Sees("button-continue"));
    play.Advance(3s);
    for (auto [prize, words] : {std::pair{"win/coins-tile", "Your earnings in this level."},
                                {"win/gems-tile", "Your bonus for this star."},
                                {"win/combo-line", "For serving quickly, already counted."},
                                {"win/deco-line", "For your pretty shop, already counted."}}) {
        play.Tap(prize);
        play.Tap("win/coins-tile");
        play.Advance(0.2s);
        Look(prize);
        ASSERT_TRUE(play.Find("note/words")) << prize;
        EXPECT_EQ(play.Words("note/words"), words) << "one at a time";
        play.Advance(3s);
    }
}

TEST(LevelScreens, ALostLevelCostsOneHeartAndMayBePlayedAgain) {
    RunningLevel play;
    play.End(Lose);
    ASSERT_TRUE(play.Sees("button-replay"));
    UIGamePlayHandle::Instance()->ShowGamelose();  // he comes back to it from a shop
    EXPECT_EQ(GameConstan.GetHeart(), 4);
    play.Advance(1s);
    play.Tap("button-replay");
    ASSERT_TRUE(play.AdvanceUntil([] { return !GameSetting.isGameLose && GameSetting.isStartGame; }, 15s));
    EXPECT_EQ(GameConstan.GetHeart(), 4);
    EXPECT_EQ(GameSetting.CUS_NUM, 8) << "the new attempt begins with all its guests";
}

TEST(LevelScreens, SoCloseIsSaidOnlyWhenItWas) {
    for (auto [part, title] : {std::pair{0.3, "Not this time!"}, {0.9, "So close!"}}) {
        RunningLevel play;
        GameSetting.Current_Coins = static_cast<int>(part * GameSetting.GOAL);
        play.End(Lose);
        ASSERT_TRUE(play.Sees("button-replay"));
        EXPECT_EQ(play.Words("lose/title"), title);
    }
}

TEST(LevelScreens, TheGoalCountsWhatHasLanded) {
    RunningLevel play;
    std::string goal = " / " + std::to_string(GameSetting.GOAL);
    Node& coin = LaunchPicture("screens/parts/coin", {});
    FlyToGoal(Animate(coin).ScaleTo(1).Over(0.2f), coin, 0.5f, 20);
    GameSetting.Current_Coins += 20;
    play.Advance(0.6s);
    EXPECT_EQ(play.Words("goal-count"), "0" + goal);
    play.Advance(0.2s);
    EXPECT_EQ(play.Words("goal-count"), "20" + goal);
}

TEST(LevelScreens, TheBackKeyPausesAndClosesWhatLiesOpen) {
    RunningLevel play;
    auto back = [&] {
        TheInput().Press(Input::Key::Back);
        play.Advance(1s);
    };
    back();
    EXPECT_TRUE(play.IsShown("button-resume"));
    back();
    EXPECT_FALSE(play.IsShown("button-resume") || GameSetting.isOnPause);
    back();
    play.Tap("button-map");
    play.Advance(1s);
    back();
    EXPECT_FALSE(IsAnyPopupOpen() || GameSetting.isOnPause) << "he keeps cooking";
    play.End(Lose);
    ASSERT_TRUE(play.Sees("button-replay"));
    play.Advance(1s);
    OpenPopup("friends-login");
    play.Advance(1s);
    back();
    EXPECT_FALSE(play.IsShown("friends-login"));
    back();
    EXPECT_TRUE(play.AdvanceUntil([] { return TheStage().SceneName() == "Map1"; }, 20s));
}

TEST(LevelScreens, TheBackKeyLeadsOnFromAWinAndAnOffer) {
    for (const char* screen : {"button-continue", "more-customers"}) {
        RunningLevel play;
        if (screen == std::string("button-continue")) {
            play.End(Win);
        } else {
            DestroyAllCus();
            GameManage::Instance()->CusNum_Level = 0;
        }
        ASSERT_TRUE(play.Sees(screen));
        play.Advance(3s);
        TheInput().Press(Input::Key::Back);
        play.Advance(1s);
        EXPECT_FALSE(play.IsShown(screen));
    }
}

TEST(LevelScreens, WithoutAHeartThePlayerMayBuyOne) {
    RunningLevel play;
    GameConstan.SetHeart(1);
    GameConstan.SetGem(GameSetting.priceBuyHeart);
    play.End(Lose);
    ASSERT_TRUE(play.Sees("button-replay"));
    play.Advance(1s);
    play.Tap("button-replay");
    ASSERT_TRUE(play.Sees("price-heart"));
    play.Advance(1s);
    play.Tap("price-heart");
    EXPECT_EQ(GameConstan.GetGem(), 0);
    EXPECT_EQ(GameConstan.GetHeart(), 1);
    EXPECT_TRUE(play.AdvanceUntil([] { return GameSetting.isStartGame && !GameSetting.isGameLose; }, 15s));
}

TEST(LevelScreens, PauseHoldsTheLevelAndLeavingItCostsAHeart) {
    RunningLevel play;
    play.Tap("button-pause");
    play.Advance(1s);
    EXPECT_TRUE(GameSetting.isOnPause);
    play.Tap("button-resume");
    play.Advance(1s);
    EXPECT_FALSE(GameSetting.isOnPause);
    play.Tap("button-pause");
    play.Advance(1s);
    play.Tap("button-map");
    play.Advance(1s);
    play.Tap("button-no");  // keeps cooking
    play.Advance(1s);
    EXPECT_FALSE(GameSetting.isOnPause || GameSetting.isPauseGame);
    EXPECT_EQ(GameConstan.GetHeart(), 5);
    play.Tap("button-pause");
    play.Advance(1s);
    play.Tap("button-map");
    play.Advance(1s);
    play.Tap("button-yes");
    EXPECT_EQ(GameConstan.GetHeart(), 4);
}

TEST(LevelScreens, LeavingSaysThatItIsFreeWhileHeartsAreEndless) {
    for (bool endless : {false, true}) {
        RunningLevel play;
        if (endless) AddTimeInfinity(30);
        OpenPopup("quit");
        EXPECT_EQ(play.Words("quit-text"), Translate(endless ? "QuitFree" : "QuitText"));
        EXPECT_EQ(play.IsShown("quit/popup/number"), !endless);
    }
}

// The shift runs on, and who leaves it now loses the win.
TEST(LevelScreens, AReachedGoalAsksToStayUntilClosingTime) {
    RunningLevel play(9);
    auto askToLeave = [&] {
        play.Tap("button-pause");
        play.Advance(1s);
        play.Tap("button-map");
        play.Advance(1s);
        Look("leave");
        std::string words = play.Words("quit-text");
        play.Tap("button-no");
        play.Advance(1s);
        return words;
    };
    EXPECT_EQ(askToLeave(), Translate("QuitText"));
    GameSetting.*Goal()->count = GameSetting.GOAL;
    play.Advance(1s);
    Look("reached");
    EXPECT_EQ(play.Words("info-text"), Translate("InfoReached"));
    EXPECT_EQ(askToLeave(), Translate("QuitReached"));
}

TEST(LevelScreens, ALevelBeginsAnewOnlyAfterAYes) {
    RunningLevel play;
    GameConstan.SetHeart(0);
    GameSetting.Current_Dishes = 1;
    for (bool yes : {false, true}) {
        play.Tap("button-pause");
        play.Advance(1s);
        play.Tap("button-restart");
        play.Advance(1s);
        Look("restart");
        play.Tap(yes ? "words-yes" : "words-no");
        play.Advance(1s);
        if (yes) break;
        EXPECT_TRUE(GameSetting.isOnPause);
        play.Tap("button-resume");
        play.Advance(1s);
        EXPECT_EQ(GameSetting.Current_Dishes, 1);
    }
    EXPECT_TRUE(play.AdvanceUntil([] { return GameSetting.isStartGame && GameSetting.Current_Dishes == 0; }, 15s));
    EXPECT_EQ(GameConstan.GetHeart(), 0);
}

TEST(LevelScreens, AHeartIsHeldWhileTheGameIsOutOfSight) {
    RunningLevel play;
    Hide(true);
    EXPECT_EQ(GameConstan.GetHeart(), 4);
    Hide(false);
    EXPECT_EQ(GameConstan.GetHeart(), 5);
    Hide(false);
    EXPECT_EQ(GameConstan.GetHeart(), 5);
    GameConstan.SetHeart(0);
    Hide(true), Hide(false);
    EXPECT_EQ(GameConstan.GetHeart(), 0) << "nothing was held";
}

TEST(LevelScreens, WhoClosedTheGameInTheMiddleOfALevelHearsOfTheHeartOnce) {
    RunningLevel play;
    for (bool returns : {true, false}) {
        Hide(true);
        if (returns) Hide(false);
        GameSetting = {};
        Store().SetString("TimeLogin", play.now.Text());
        for (bool again : {false, true}) {
            TheStage().Open("Map1");
            EXPECT_EQ(play.Sees("note", 5s), !returns && !again);
        }
        if (returns) TheStage().Open("Donut"), play.Advance(1s);
    }
}

TEST(LevelScreens, HelpersWorkInTheLevelTheyAreBoughtIn) {
    RunningLevel play(10);
    EXPECT_FALSE(play.IsShown("helper-1")) << "none opens in this restaurant";
    GameSetting.UnlockBoostSpeed = GameSetting.UnlockBoostPatience = GameSetting.UnlockBoostFastCook = 1;
    BoostGameplay::Instance()->ResetNumBoost();
    play.Tap("helper-3");
    play.Tap("helper-3");
    EXPECT_EQ(GameData.boostFastCook, 2) << "once a level";
    EXPECT_TRUE(GameSetting.isUsingFaskcook);
    play.Tap("helper-2");
    EXPECT_EQ(GameData.boostPatience, 3) << "kept while nobody waits";

    GameData.boostShoeSpeed = 0;
    GameConstan.SetGem(GameSetting.PriceSpeed * 3 - GameSetting._x3boost);
    play.Tap("helper-1");
    play.Advance(1s);
    EXPECT_TRUE(GameSetting.isOnPause);
    play.Tap("buy-three");
    play.Advance(1s);
    EXPECT_FALSE(GameSetting.isOnPause);
    EXPECT_EQ(GameConstan.GetGem(), 0);
    EXPECT_EQ(GameData.boostShoeSpeed, 2) << "one of the three works already";
    EXPECT_TRUE(play.IsShown("helper-1-used"));

    GameData.boostPatience = 0;
    GameManage::Instance()->CusNum_Level = 0;
    DestroyAllCus();
    ASSERT_TRUE(play.AdvanceUntil([] { return GameManage::Instance()->IsHandingOver(); }, 2s));
    play.Tap("helper-2");
    EXPECT_FALSE(IsAnyPopupOpen()) << "the shift is over: nothing is sold for it";
}

TEST(LevelScreens, ALevelThatTeachesAHelperLetsItWork) {
    RunningLevel play(10);
    GameSetting.IDRestaurant = 2;  // where they are taught
    GameSetting.UnlockBoostFastCook = 10;
    auto helpers = BoostGameplay::Instance();
    helpers->ResetNumBoost();
    EXPECT_TRUE(play.IsShown("helper-3-lock"));
    helpers->CheckUnlockBoost();
    EXPECT_FALSE(play.IsShown("helper-3-lock"));
    play.Tap("helper-3");
    EXPECT_TRUE(GameSetting.isUsingFaskcook);
}

// A missed goal: the stored helper goes first, then gems, and without both the offer stays.
TEST(LevelScreens, MoreGuestsMayComeWhenTheGoalWasMissed) {
    RunningLevel play;
    auto miss = [&] {
        DestroyAllCus();
        GameManage::Instance()->CusNum_Level = 0;
    };
    GameData.boostNeedMoreCus = 1;
    miss();
    ASSERT_TRUE(play.Sees("button-use"));
    play.Advance(1s);
    EXPECT_FALSE(Store().HasKey("TutorialNMC"));
    play.Tap("button-use");
    EXPECT_TRUE(Store().HasKey("TutorialNMC")) << "he knows it";
    EXPECT_EQ(GameData.boostNeedMoreCus, 0);
    EXPECT_FALSE(GameSetting.isOnPause);
    EXPECT_EQ(GameSetting.LstCustomerCreate.size(), 1u) << "the first of them comes at once";

    play.Advance(1s);
    miss();
    ASSERT_TRUE(play.Sees("buy-three"));
    play.Advance(1s);
    play.Tap("buy-three");
    play.Advance(0.5s);
    EXPECT_TRUE(GameSetting.isOnPause) << "nothing goes on for free";
    ASSERT_TRUE(play.Sees("gems-short"));
    play.Advance(1s);
    play.Tap("gems-short/button-close");
    play.Advance(1s);
    GameConstan.SetGem(3 * GameSetting.Price3Customer - GameSetting._x3boost);
    play.Tap("buy-three");
    EXPECT_EQ(GameConstan.GetGem(), 0);
    EXPECT_EQ(GameData.boostNeedMoreCus, 2);
    EXPECT_FALSE(GameSetting.isOnPause);

    play.Advance(1s);
    GameData.boostNeedMoreCus = 0;
    miss();
    ASSERT_TRUE(play.Sees("buy-three"));
    play.Advance(1s);
    play.Tap("button-close");
    EXPECT_TRUE(play.Sees("button-replay"));
}

TEST(LevelScreens, ABrokenRuleIsForgivenOnce) {
    RunningLevel play(5);
    GameSetting.isItemFire = true;
    ASSERT_TRUE(play.Sees("chance-loop"));
    play.Advance(1s);
    play.Tap("button-use");
    play.Advance(1s);
    EXPECT_FALSE(GameSetting.isOnPause || GameSetting.isItemFire);
    GameSetting.isItemFire = true;
    EXPECT_TRUE(play.Sees("button-replay"));
    EXPECT_FALSE(play.IsShown("chance-loop"));
}

TEST(LevelScreens, TheStatisticsNameOnlyTheRuleTheLevelHad) {
    Heard heard;
    auto before = std::exchange(TheStatistics(), std::make_unique<Listener>(heard));
    for (int rule : {0, 1, 2, 3}) {
        RunningLevel play(5);
        MyFirebase = {};
        MyFirebase.IsFirebaseReady(), heard.start(true);
        heard.events.clear();
        GameSetting.Condition_Level = rule;
        GameSetting.isUsedChanceBoost = true;
        GameSetting.isItemRecebin = GameSetting.isItemFire = GameSetting.isHungry = true;
        GameManage::Instance()->InitGameLose(1);
        auto told =
            std::ranges::find_if(heard.events, [](auto& event) { return event.starts_with("EndLevel_"); });
        ASSERT_NE(told, heard.events.end());
        int number = 0;
        for (const char* name : {"ItemRecycle", "ItemFire", "CusLeave"}) {
            const std::string value = ++number == rule ? "True" : "False";
            EXPECT_NE(told->find("\"" + std::string(name) + "\":\"" + value + "\""), told->npos) << rule << *told;
        }
    }
    TheStatistics() = std::move(before);
    MyFirebase = {};
}
