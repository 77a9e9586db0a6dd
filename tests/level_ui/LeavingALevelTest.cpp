// Pausing a level, leaving it, and switching away from the game.
#include "platform/storage/KeyValueStore.h"
#include "platform/text/Language.h"
#include "popups/UIPopup.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/Hearts.h"
#include "state/ImmortalHeart.h"
#include "state/LevelRules.h"
#include "support/RunningLevel.h"
#include "support/SaveScreenshot.h"

TEST(LevelScreens, PauseStopsTheLevelAndLeavingItCostsAHeart) {
    RunningLevel play;
    play.Tap("button-pause");
    play.Advance(1s);
    EXPECT_TRUE(GameSetting.isOnPause);
    play.End(Lose);
    play.Advance(1s);
    EXPECT_FALSE(play.IsShown("lose"));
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

TEST(LevelScreens, TheQuitScreenSaysWhatLeavingCosts) {
    struct {
        bool endlessHearts, boosterTaken;
        const char* textKey;
    } cases[]{{false, false, "QuitText"},
              {false, true, "QuitHelpers"},
              {true, false, "QuitFree"},
              {true, true, "QuitFreeHelpers"}};
    for (auto& test : cases) {
        RunningLevel play;
        if (test.endlessHearts) AddTimeInfinity(30);
        GameSetting.isNoPrice = test.boosterTaken;
        OpenPopup("quit");
        play.Advance(1s);
        SaveScreenshot(test.textKey);
        EXPECT_EQ(play.Words("quit-text"), Translate(test.textKey));
        EXPECT_EQ(play.IsShown("quit/popup/number"), !test.endlessHearts);
    }
}

// The shift goes on, and leaving it now would lose the win.
TEST(LevelScreens, AfterReachingTheGoalThePlayerIsAskedToStayUntilClosingTime) {
    RunningLevel play(9);
    auto readQuestion = [&](const char* button, const char* question, const char* no) {
        for (const char* path : {"button-pause", button}) play.Tap(path), play.Advance(1s);
        SaveScreenshot(button);
        std::string words = play.Words(question);
        play.Tap(no);
        play.Advance(1s);
        return words;
    };
    auto leaveQuestion = [&] { return readQuestion("button-map", "quit-text", "button-no"); };
    auto restartQuestion = [&] { return readQuestion("button-restart", "message-text", "words-no"); };
    EXPECT_EQ(leaveQuestion(), Translate("QuitText"));
    EXPECT_EQ(restartQuestion(), Translate("RestartText"));
    GameSetting.*Goal()->count = GameSetting.GOAL;
    play.Advance(1s);
    SaveScreenshot("reached");
    play.Tap("box-dough");  // the info also shows to a player who just keeps cooking
    play.Advance(0.3s);
    EXPECT_TRUE(play.IsShown("info"));
    EXPECT_EQ(play.Words("info-text"), Translate("InfoReached"));
    EXPECT_EQ(leaveQuestion(), Translate("QuitReached"));
    EXPECT_EQ(restartQuestion(), Translate("RestartReached"));
}

TEST(LevelScreens, ALevelRestartsOnlyAfterAYes) {
    RunningLevel play;
    GameConstan.SetHeart(0);
    GameSetting.Current_Dishes = 1;
    for (bool yes : {false, true}) {
        play.Tap("button-pause");
        play.Advance(1s);
        play.Tap("button-restart");
        play.Advance(1s);
        SaveScreenshot("restart");
        play.Tap(yes ? "words-yes" : "words-no");
        play.Advance(1s);
        if (yes) break;
        EXPECT_FALSE(GameSetting.isOnPause || GameSetting.isPauseGame);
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
    EXPECT_EQ(GameConstan.GetHeart(), 0) << "there was no heart to hold, so none comes back";
}

TEST(LevelScreens, LookingAwayCostsNoHeartBeforeTheFirstWin) {
    RunningLevel play(1);
    Hide(true);
    EXPECT_EQ(GameConstan.GetHeart(), 5);
    Hide(false);
    EXPECT_EQ(GameConstan.GetHeart(), 5);
    EXPECT_FALSE(Storage().HasKey(HeartHeld));
}

TEST(LevelScreens, ClosingTheGameInMidLevelIsExplainedOnceAtTheNextStart) {
    RunningLevel play;
    for (bool returns : {true, false}) {
        Hide(true);
        if (returns) Hide(false);
        GameSetting.isTruHeart = false;  // as when the program restarts
        Storage().SetString("TimeLogin", play.now.Text());
        for (bool secondVisit : {false, true}) {
            TheStage().Open("Map1");
            EXPECT_EQ(play.WaitFor("note", 5s), !returns && !secondVisit);
        }
        if (returns) TheStage().Open("Donut"), play.Advance(1s);
    }
}
