// Pausing a level, leaving it, and switching away from the game.
#include <gtest/gtest.h>

#include <string>

#include "app/LevelSetup.h"
#include "app/Packs.h"
#include "level/UIGamePlayHandle.h"
#include "level_ui/TopBar.h"
#include "platform/device/Device.h"
#include "platform/sound/Sound.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/text/Translations.h"
#include "popups/UIPopup.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/Hearts.h"
#include "state/ImmortalHeart.h"
#include "state/LevelRules.h"
#include "support/KitchenShift.h"
#include "support/RunningLevel.h"
#include "support/SaveScreenshot.h"

// Pauses, leaves, restarts and closes levels by taps and by SetInBackground, and checks what each
// way out costs the player. Most of the expected numbers count hearts, starting from five: leaving
// a level takes one, and so does going into the background until the player returns. The state
// under test sits in globals such as GameSetting, GameConstan and the key-value storage. Taps on
// popups are mostly followed by a second of simulated time, because a popup has to open or close
// before the next tap can reach its target.
TEST(LevelScreens, PauseStopsTheLevelAndLeavingItCostsAHeart) {
    RunningLevel play(9);  // a timed level
    play.Tap("button-pause");
    // Read right after the tap, so the time in which the menu opens is covered too: the clock has
    // to stop with the tap.
    const int secondsLeft = GameSetting.SecondsLeft();
    play.Advance(1s);
    EXPECT_TRUE(GameSetting.isOnPause);
    EXPECT_LT(TheSound().Volume("MusicVol"), 0) << "the kitchen should be silent";
    play.End(Lose);  // tries to lose the level at once, with a tool for testers
    play.Advance(1s);
    EXPECT_FALSE(play.IsShown("lose")) << "a paused level should not end";
    EXPECT_EQ(GameSetting.SecondsLeft(), secondsLeft);
    play.Tap("button-resume");
    play.Advance(1s);
    EXPECT_FALSE(GameSetting.isOnPause);
    play.Tap("button-pause");
    play.Advance(1s);
    play.Tap("button-map");
    play.Advance(1s);
    play.Tap("button-no");  // keeps cooking
    play.Advance(1s);
    // isOnPause: the level stands still; isPauseGame: the pause popup is open.
    EXPECT_FALSE(GameSetting.isOnPause || GameSetting.isPauseGame);
    // Opening the question and answering no must not cost anything. Only yes takes the heart.
    EXPECT_EQ(GameConstan.GetHeart(), 5);
    play.Tap("button-pause");
    play.Advance(1s);
    play.Tap("button-map");
    play.Advance(1s);
    play.Tap("button-yes");
    // There is no Advance after the tap, so the heart has to be taken by the tap itself and not
    // when the map opens.
    EXPECT_EQ(GameConstan.GetHeart(), 4);
    SetInBackground(true);  // closes the game before the map is open
    // Going into the background usually takes a heart as well. This level has already been paid
    // for, so the count stays at 4.
    EXPECT_EQ(GameConstan.GetHeart(), 4);
}

TEST(LevelScreens, IfAllDownloadsAreGoneEveryWayOutLeadsToTheFirstMap) {
    // The plus turns the lambda into a plain function pointer. Without it, the two entries would
    // have different types and the list would not compile.
    for (auto leave : {+[] { UIGamePlayHandle::Instance()->CheckBackMap(); }, &PlayAgain}) {
        KitchenShift play(/*restaurant=*/4, /*level=*/4, /*rank=*/1);  // in world 2
        // Switched only after the level is open, so the missing packs matter for the way out and
        // not for the way in.
        Packs::UseDownloaded();
        leave();
        EXPECT_TRUE(play.AdvanceUntil([] { return TheStage().SceneName() == "Map1"; }, 20s));
        // The choice of packs is not part of the playthrough. Left as it is, it would apply to the
        // next round and to later tests.
        Packs::UseBuildOutput();
    }
}

TEST(LevelScreens, TheQuitScreenSaysWhatLeavingCosts) {
    // Two independent facts choose among four texts: whether leaving costs a heart, and whether a
    // booster in use would be lost.
    struct {
        bool hasUnlimitedHearts, isBoosterInUse;
        const char* textKey;
    } cases[]{{false, false, "QuitText"},
              {false, true, "QuitHelpers"},
              {true, false, "QuitFree"},
              {true, true, "QuitFreeHelpers"}};
    for (auto& test : cases) {
        RunningLevel play;
        if (test.hasUnlimitedHearts) AddTimeInfinity(/*minutes=*/30);
        GameSetting.DoubleCoins() = test.isBoosterInUse;
        OpenPopup("quit");
        play.Advance(1s);
        SaveScreenshot(test.textKey);
        EXPECT_EQ(play.TextOf("quit-text"), Translate(test.textKey));
        EXPECT_EQ(play.IsShown("quit/popup/number"), !test.hasUnlimitedHearts);
        // Moves the clock on by 30 * 60 = 1800 seconds, exactly the 30 minutes granted above. The
        // player was told that leaving is free, so the count must still be 5 after the tap on yes.
        play.now = play.now + 30 * 60;  // the unlimited hearts end while the player is still reading
        play.Tap("button-yes");
        EXPECT_EQ(GameConstan.GetHeart(), test.hasUnlimitedHearts ? 5 : 4);
    }
}

// A level goes on after the goal is reached. Leaving it then would lose the win.
TEST(LevelScreens, AfterReachingTheGoalThePlayerIsAskedToStay) {
    RunningLevel play(/*level=*/9);
    // Opens the pause menu and then the question, reads it and declines, so the level goes on and
    // the function can be called again. The text is copied before the tap that closes the popup.
    auto readQuestion = [&](const char* button, const char* textNode, const char* noButton) {
        for (const char* path : {"button-pause", button}) {
            play.Tap(path);
            play.Advance(1s);
        }
        SaveScreenshot(button);
        std::string question = play.TextOf(textNode);
        play.Tap(noButton);
        play.Advance(1s);
        return question;
    };
    auto leaveQuestion = [&] { return readQuestion("button-map", "quit-text", "button-no"); };
    auto restartQuestion = [&] { return readQuestion("button-restart", "message-text", "words-no"); };
    EXPECT_EQ(leaveQuestion(), Translate("QuitText"));
    EXPECT_EQ(restartQuestion(), Translate("RestartText"));
    // The arrow binds tighter than the .* operator, so Goal()->count is a pointer to a member that
    // names the counter this level uses. Setting that counter to GOAL reaches the goal without any
    // cooking.
    GameSetting.*Goal()->count = GameSetting.GOAL;
    play.Advance(1s);
    SaveScreenshot("reached");
    play.Tap("box-dough");  // doesn't close the notice that the goal is reached
    play.Advance(0.3s);
    EXPECT_TRUE(play.IsShown("info"));
    EXPECT_EQ(play.TextOf("info-text"), Translate("InfoReached"));
    EXPECT_EQ(leaveQuestion(), Translate("QuitReached"));
    EXPECT_EQ(restartQuestion(), Translate("RestartReached"));
}

TEST(LevelScreens, TheReminderOfTheRuleStaysUntilItIsReadOrBroken) {
    RunningLevel play(/*level=*/5);
    GameSetting.*Goal()->count = GameSetting.GOAL;
    ASSERT_TRUE(play.WaitFor("info"));
    play.Advance(5s);
    EXPECT_TRUE(play.IsShown("info"));
    // The rule works like the goal: isBroken points to the flag in GameSetting that belongs to the
    // rule of this level.
    GameSetting.*Rule()->isBroken = true;
    play.Advance(0.5s);
    EXPECT_FALSE(play.IsShown("info")) << "it would stay behind the offer of a second chance";
}

TEST(LevelScreens, ALevelRestartsOnlyAfterConfirmation) {
    RunningLevel play;
    GameConstan.SetHeart(0);  // a restart needs none
    // Marks the current attempt. The count stays at 1 if the restart is declined and drops to 0 if
    // the level starts afresh.
    GameSetting.Current_Dishes = 1;
    for (bool confirms : {false, true}) {
        play.Tap("button-pause");
        play.Advance(1s);
        play.Tap("button-restart");
        play.Advance(1s);
        SaveScreenshot("restart");
        play.Tap(confirms ? "words-yes" : "words-no");
        play.Advance(1s);
        // The checks below are for a declined restart. After a confirmed one, the loop ends and
        // the wait below takes over.
        if (confirms) break;
        EXPECT_FALSE(GameSetting.isOnPause || GameSetting.isPauseGame);
        EXPECT_EQ(GameSetting.Current_Dishes, 1);
    }
    EXPECT_TRUE(play.AdvanceUntil([] { return GameSetting.isStartGame && GameSetting.Current_Dishes == 0; }, 15s));
    EXPECT_EQ(GameConstan.GetHeart(), 0);
}

// The window's close button is right above the pause button.
TEST(LevelScreens, TheFirstClickOnTheWindowsCloseButtonOnlyPauses) {
    RunningLevel play;
    // Stands for a click on the close button, not for a harmless look: asking keepsWindowOpen is
    // what pauses the level. Without such a function, nothing holds the window open.
    auto closesGame = [] { return !TheDevice().keepsWindowOpen || !TheDevice().keepsWindowOpen(); };
    for (bool isPauseButtonHitFirst : {false, true}) {
        if (isPauseButtonHitFirst) play.Tap("button-pause");
        EXPECT_FALSE(closesGame());
        // The clicks come at 0, 0.8 and 1.3 seconds. The first two are refused, and only the third
        // may close the game.
        play.Advance(0.8s);
        EXPECT_FALSE(closesGame()) << "a slow double click should not close the game either";
        EXPECT_TRUE(play.IsShown("pause"));
        play.Advance(0.5s);
        EXPECT_TRUE(closesGame()) << "the player has seen the menu and still wants to close the game";
        play.Tap("button-resume");
        play.Advance(1s);
        EXPECT_FALSE(GameSetting.isOnPause);
    }
    play.End(Win);
    ASSERT_TRUE(play.WaitFor("button-continue"));
    EXPECT_TRUE(closesGame()) << "after a win, closing costs nothing";
    // There is no level to lose on the map, so the first click is enough.
    TheStage().Open("Map1");
    EXPECT_TRUE(closesGame());
}

// The game takes a heart when it goes into the background, and gives it back when the player returns.
TEST(LevelScreens, AHeartIsHeldWhileTheGameIsInTheBackground) {
    RunningLevel play;
    SetInBackground(true);
    EXPECT_EQ(GameConstan.GetHeart(), 4);
    SetInBackground(false);
    EXPECT_EQ(GameConstan.GetHeart(), 5);
    // The game returns a second time without having left in between, so there is no held heart to
    // give back.
    SetInBackground(false);
    EXPECT_EQ(GameConstan.GetHeart(), 5) << "the heart should come back only once";
    GameConstan.SetHeart(0);
    SetInBackground(true);
    SetInBackground(false);
    EXPECT_EQ(GameConstan.GetHeart(), 0) << "no heart was taken, so none should come back";
}

TEST(LevelScreens, APlayerWhoComesBackFromAnotherWindowFindsTheLevelPaused) {
    RunningLevel play;
    SetInBackground(true);
    SetInBackground(false);
    play.Advance(1s);
    EXPECT_TRUE(play.IsShown("pause"));
    EXPECT_TRUE(GameSetting.isOnPause);
    play.Tap("button-resume");
    play.Advance(1s);
    EXPECT_FALSE(GameSetting.isOnPause);
}

// A level pauses if the player does nothing while guests wait. At the end, that would delay the result.
TEST(LevelScreens, ThePlayerCooksUntilTheLevelIsPausedOrOver) {
    RunningLevel play;
    EXPECT_TRUE(TopBar::IsPlayerCooking());
    play.Tap("button-pause");
    // Checked before any time passes: the level counts as paused from the tap on, even while the
    // menu is still opening.
    EXPECT_FALSE(TopBar::IsPlayerCooking());
    play.Advance(1s);
    play.Tap("button-resume");
    play.Advance(1s);
    EXPECT_TRUE(TopBar::IsPlayerCooking());
    MissGoal();
    play.Advance(0.5s);
    // Makes sure that the test looks at the gap between the missed goal and the result. Once a
    // popup is open, the check below would prove nothing about that gap.
    ASSERT_FALSE(TopPopup()) << "the result should not be open yet";
    EXPECT_FALSE(TopBar::IsPlayerCooking());
}

TEST(LevelScreens, ALevelWithABrokenRuleIsNotWonBySwitchingAway) {
    RunningLevel play;
    GameSetting.*Goal()->count = GameSetting.GOAL;
    GameSetting.Condition_Level = NoGuestLeavesRule;
    // The goal is reached and the rule is broken at the same time. The heart taken below shows
    // that the reached goal alone is not treated as a win.
    GameSetting.isHungry = true;  // a guest has left
    play.Advance(0.2s);
    SetInBackground(true);
    EXPECT_EQ(GameConstan.GetHeart(), 4);
    // Brings the game back to the foreground, so the background state doesn't reach into the next
    // test.
    SetInBackground(false);
}

TEST(LevelScreens, SwitchingAwayCostsNoHeartBeforeTheFirstWin) {
    RunningLevel play(/*level=*/1);
    SetInBackground(true);
    EXPECT_EQ(GameConstan.GetHeart(), 5);
    SetInBackground(false);
    EXPECT_EQ(GameConstan.GetHeart(), 5);
    // Nothing may stay in the storage either, since it outlasts the program and a held heart could
    // be taken for a lost one at the next start.
    EXPECT_FALSE(Storage().HasKey(HeldHeartKey));
}

TEST(LevelScreens, AHeartLostByClosingTheGameIsExplainedOnce) {
    RunningLevel play;
    // In the first round the heart has come back, so there is nothing to explain. In the second
    // the game stays in the background, as if it had been closed there.
    for (bool returns : {true, false}) {
        SetInBackground(true);
        if (returns) SetInBackground(false);
        GameSetting.isTruHeart = false;  // forgets the held heart, as a restart of the program does
        play.MarkDailyGiftTaken();
        for (bool secondVisit : {false, true}) {
            TheStage().Open("Map1");
            // Of the four visits, only the first one after a real loss shows the note. The other
            // three wait the full 5 seconds to be sure that it stays away.
            EXPECT_EQ(play.WaitFor("note", 5s), !returns && !secondVisit);  // explains the lost heart
        }
        if (returns) {  // back to a level for the second case
            TheStage().Open("Donut");
            play.Advance(1s);
        }
    }
}
