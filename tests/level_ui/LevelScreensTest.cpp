// The screens that open before, during and after a level, driven by taps.
#include <gtest/gtest.h>

#include <algorithm>
#include <memory>
#include <string>
#include <utility>

#include "app/MyFirebase.h"
#include "level/GameManage.h"
#include "level_ui/BoostGameplay.h"
#include "level_ui/GoalFlight.h"
#include "meta/Achievement.h"
#include "platform/sound/Sound.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Input.h"
#include "platform/widgets/Text.h"
#include "popups/UIPopup.h"
#include "state/GameConstan.h"
#include "state/GameData.h"
#include "state/GameSetting.h"
#include "state/LevelRules.h"
#include "support/RecordedAnalytics.h"
#include "support/RunningLevel.h"
#include "ui_fx/FlyingRewards.h"

// Taps through the screens around a level, from the goal panel and the pause menu to the results,
// the booster shop and the offers after a missed goal or a broken rule. What is visible is checked
// by node name, and what was paid, used or kept is checked in GameSetting, GameConstan and
// GameData. Levels end through End, MissGoal or a flag set by hand, so no test has to cook. Stocks
// and gems are set before the tap that uses them, and often to the exact price, so that a
// remainder of 0 proves the full payment.
TEST(LevelScreens, TheGoalIsShownBeforeTheKitchenOpens) {
    // Starts a Playthrough rather than a RunningLevel, because the goal panel belongs to the time
    // before the kitchen opens.
    Playthrough play({.restaurant = 1, .level = 5});
    EXPECT_TRUE(play.AdvanceUntil([&] { return play.IsShown("goal-panel"); }, 2s));
    EXPECT_FALSE(GameSetting.isStartGame);
    EXPECT_EQ(play.Find<Text>("goal-target")->PlainText(), "9");  // the number of guests
    EXPECT_EQ(play.Find<Text>("goal-rule")->PlainText(), Translate("Levscreen9"));
    play.Advance(1s);
    play.Tap(Vec2{0, 0});  // a tap anywhere closes the goal
    play.Advance(0.7s);
    EXPECT_TRUE(GameSetting.isStartGame);
    EXPECT_FALSE(play.Find("goal-panel"));
    EXPECT_TRUE(TheSound().IsMusicPlaying());
    EXPECT_EQ(play.Find<Image>("goal-picture")->picture.Name(), "screens/parts/goal-dishes");
    play.Tap("rule");  // the sign on the top bar
    // The sign has to repeat the same rule that the panel showed, so a player who closed the panel
    // too early can still read it.
    EXPECT_EQ(play.Find<Text>("info-text")->PlainText(), Translate("Levscreen9"));
}

TEST(LevelScreens, TheGoalCounterRisesWhenCoinsLand) {
    RunningLevel play;
    std::string goal = " / " + std::to_string(GameSetting.GOAL);
    Node& coin = SpawnFlyingPicture("screens/parts/coin", {});
    FlyToGoal(Animate(coin).ScaleTo(1).Over(0.2f), coin, 0.5f, 20);  // 20 coins land after 0.2 s + 0.5 s
    // The coins belong to the player at once, but the counter waits for the picture. It is read at
    // 0.6 s and at 0.8 s, just before and just after the landing at 0.7 s.
    GameSetting.Current_Coins += 20;
    play.Advance(0.6s);
    EXPECT_EQ(play.TextOf("goal-count"), "0" + goal);
    play.Advance(0.2s);
    EXPECT_EQ(play.TextOf("goal-count"), "20" + goal);
}

// Gives the popup a second to open or close, so the next key press meets a screen that has come to
// rest.
static void PressBack(Playthrough& play) {
    TheInput().Press(Input::Key::Back);
    play.Advance(1s);
}

TEST(LevelScreens, TheBackKeyPausesAndResumesTheLevel) {
    RunningLevel play;
    PressBack(play);
    EXPECT_TRUE(play.IsShown("button-resume"));
    PressBack(play);
    EXPECT_FALSE(play.IsShown("button-resume") || GameSetting.isOnPause);
}

TEST(LevelScreens, ASwitchOfTheClosingPauseMenuDoesNotMuteTheKitchen) {
    RunningLevel play;
    PressBack(play);
    // Kept from the time when the menu is open, because the finger is lifted at this place while
    // the menu is already closing.
    const Vec2 soundSwitch = play.Find("switch-sound")->CanvasPosition();
    TheInput().Down(soundSwitch);
    // The key comes between finger down and finger up. The touch therefore begins on an open menu
    // and ends on a closing one, and it must not count as a tap on the switch.
    TheInput().Press(Input::Key::Back);
    play.Advance(0.05s);
    TheInput().Up(soundSwitch);
    play.Advance(1s);
    // A volume of 0 is the normal level here, and a muted kitchen would be below it.
    EXPECT_EQ(TheSound().Volume("SoundVol"), 0);
}

TEST(LevelScreens, TheBackKeyCancelsLeavingAndRestarting) {
    RunningLevel play;
    GameSetting.Current_Dishes = 1;                                // a restart would reset it
    for (const char* button : {"button-map", "button-restart"}) {  // both ask for confirmation
        PressBack(play);
        play.Tap(button);
        play.Advance(1s);
        // One press has to close both the question and the pause menu under it, and the level has
        // to run again.
        PressBack(play);
        EXPECT_FALSE(IsAnyPopupOpen() || GameSetting.isOnPause) << "the player should be back in the kitchen";
    }
    // A restart that was started by mistake needs time to reset the count, so an immediate check
    // could miss it.
    play.Advance(2s);
    EXPECT_EQ(GameSetting.Current_Dishes, 1);
}

TEST(LevelScreens, AfterALossTheBackKeyLeadsToTheMap) {
    RunningLevel play;
    play.End(Lose);
    ASSERT_TRUE(play.WaitFor("button-replay"));
    play.Advance(1s);
    // Lies on top of the result. The first press of the key may close only this popup, and the
    // second one leaves for the map.
    OpenPopup("friends-login");
    play.Advance(1s);
    PressBack(play);
    EXPECT_FALSE(play.IsShown("friends-login"));
    PressBack(play);
    EXPECT_TRUE(play.AdvanceUntil([] { return TheStage().SceneName() == "Map1"; }, 20s));
}

TEST(LevelScreens, TheBackKeyClosesAWinAndAnOffer) {
    for (bool hasWon : {true, false}) {
        // A node that is on screen only as long as the popup is open, so its absence after the key
        // press means that the popup has closed.
        const char* expectedNode = hasWon ? "button-continue" : "more-customers";
        RunningLevel play;
        if (hasWon) play.End(Win);
        else MissGoal();
        ASSERT_TRUE(play.WaitFor(expectedNode));
        play.Advance(3s);
        PressBack(play);
        EXPECT_FALSE(play.IsShown(expectedNode));
    }
}

TEST(LevelScreens, APlayerWithoutHeartsCanBuyOne) {
    for (const bool hasOneComeBack : {false, true}) {  // while the player was reading the offer
        RunningLevel play;
        // The loss takes this last heart, so playing again needs a new one. The gems are just
        // enough for a single purchase.
        GameConstan.SetHeart(1);
        GameConstan.SetGem(GameSetting.priceBuyHeart);
        play.End(Lose);
        ASSERT_TRUE(play.WaitFor("button-replay"));
        play.Advance(1s);
        // The place is remembered instead of the button. The taps go on at the same spot after the
        // offer has opened, as those of an impatient player do.
        const Vec2 replayPosition = play.Find("button-replay")->CanvasPosition();
        for (int tap = 0; tap < 4; ++tap) {
            play.Tap(replayPosition);
            play.Advance(0.4s);
        }
        ASSERT_TRUE(play.IsShown("price-heart"));
        play.Advance(1s);
        EXPECT_GT(GameConstan.GetGem(), 0) << "a player who keeps tapping should not buy the heart";
        // Lets the time for one heart pass while the offer is open. The tap on the price then has
        // to use the returned heart and leave the gems alone.
        if (hasOneComeBack) play.now = play.now + GameConstan.timeCoutHeart;
        play.Tap("price-heart");
        EXPECT_EQ(GameConstan.GetGem(), hasOneComeBack ? GameSetting.priceBuyHeart : 0);
        // One heart in both cases: 1 - 1 = 0 after the loss, then + 1, either bought or come back
        // by itself.
        EXPECT_EQ(GameConstan.GetHeart(), 1);
        // The lost level may have left isGameLose set, so both flags together tell that a new
        // level is running.
        EXPECT_TRUE(play.AdvanceUntil([] { return GameSetting.isStartGame && !GameSetting.isGameLose; }, 15s));
    }
}

// Booster 1 makes the chef faster, 2 restores the patience of waiting guests, and 3 cooks faster. A new player has
// three of each.
static void UnlockBoosters() {
    // The fields come first: ResetNumBoost then brings the buttons in line with them, and the
    // locks open.
    GameSetting.UnlockBoostSpeed = GameSetting.UnlockBoostPatience = GameSetting.UnlockBoostFastCook = 1;
    BoostGameplay::Instance()->ResetNumBoost();
}

TEST(LevelScreens, ABoosterIsUsedOnceAndOnlyIfItHelps) {
    RunningLevel play(10);
    EXPECT_TRUE(play.IsShown("booster-1-lock"));
    UnlockBoosters();
    play.Tap("booster-3");
    // The second tap must change nothing: from three boosters, 3 - 1 = 2 are left after both taps.
    play.Tap("booster-3");
    EXPECT_EQ(GameData.boostFastCook, 2) << "this booster should be used only once per level";
    EXPECT_TRUE(GameSetting.isUsingFaskcook);
    play.Tap("booster-2");
    EXPECT_EQ(GameData.boostPatience, 3) << "the booster should be kept while no guest waits";
}

TEST(LevelScreens, BoostersWorkInTheLevelTheyAreBoughtIn) {
    RunningLevel play(10);
    UnlockBoosters();
    GameData.boostShoeSpeed = 0;
    GameConstan.SetGem(GameSetting.PriceSpeed * 3 - GameSetting._x3boost);  // the price of three
    // With none in stock, a tap opens the shop and pauses the level instead of using a booster.
    play.Tap("booster-1");
    play.Advance(1s);
    EXPECT_TRUE(GameSetting.isOnPause);
    play.Tap("buy-three");
    play.Advance(1s);
    EXPECT_FALSE(GameSetting.isOnPause);
    EXPECT_EQ(TheSound().Volume("MusicVol"), 0) << "the music should go on";
    EXPECT_EQ(GameConstan.GetGem(), 0);
    // The stock goes from 0 to 3 with the purchase and to 2 with the use that follows at once.
    EXPECT_EQ(GameData.boostShoeSpeed, 2) << "one of the three should be in use at once";
    EXPECT_TRUE(play.IsShown("booster-1-used"));

    // The opposite case: this booster has no effect without waiting guests, so the one bought
    // stays in stock and 0 + 1 = 1 is shown.
    GameData.boostPatience = 0;
    GameConstan.SetGem(GameSetting.PricePartience);
    play.Tap("booster-2");
    play.Advance(1s);
    EXPECT_EQ(play.TextOf("booster-info/title"), "Warm Smile");
    play.Tap("buy-one");
    play.Advance(1s);
    EXPECT_EQ(play.TextOf("booster-2-count"), "1") << "nobody waits, so the new booster should stay in stock";
}

TEST(LevelScreens, NothingIsSoldOnceTheShiftIsOver) {
    RunningLevel play(10);
    UnlockBoosters();
    // An empty stock is needed here, because a tap on such a booster would normally open the shop.
    GameData.boostPatience = 0;
    MissGoal();
    // Catches the time after the last guest in which the end is decided but no result is open yet.
    // A shop opened now would get in the way of the result.
    ASSERT_TRUE(play.AdvanceUntil([] { return GameManage::Instance()->IsEnding(); }, 2s));
    play.Tap("booster-2");
    EXPECT_FALSE(IsAnyPopupOpen());
}

TEST(LevelScreens, ABoosterWorksInTheLevelThatTeachesIt) {
    RunningLevel play(10);
    GameSetting.IDRestaurant = 2;  // the restaurant that introduces these boosters
    // The same number as the level being played, so this is the level in which the booster becomes
    // available.
    GameSetting.UnlockBoostFastCook = 10;
    auto boosters = BoostGameplay::Instance();
    boosters->ResetNumBoost();
    EXPECT_TRUE(play.IsShown("booster-3-lock"));
    // Opens the lock during the level. Without this call the booster stays locked, as the check
    // above shows, although its level has been reached.
    boosters->CheckUnlockBoost();
    EXPECT_FALSE(play.IsShown("booster-3-lock"));
    play.Tap("booster-3");
    EXPECT_TRUE(GameSetting.isUsingFaskcook);
}

// A booster that brings more guests continues a level whose goal was missed.
TEST(LevelScreens, MoreGuestsAreOfferedAfterAMissedGoal) {
    RunningLevel play;
    // With one in stock, the offer has a button to use it. The next test has none and finds a
    // price instead.
    GameData.boostNeedMoreCus = 1;
    MissGoal();
    ASSERT_TRUE(play.WaitFor("button-use"));
    play.Advance(2s);
    EXPECT_FALSE(Storage().HasKey("TutorialNMC"));  // the tutorial for "need more customers"
    play.Tap("button-use");
    EXPECT_TRUE(Storage().HasKey("TutorialNMC")) << "using the booster should complete its tutorial";
    EXPECT_EQ(GameData.boostNeedMoreCus, 0);
    constexpr int MoreGuestsAward = 7;
    EXPECT_EQ(Achievement::Of(MoreGuestsAward).score, 1);
    EXPECT_FALSE(GameSetting.isOnPause);
    // Read without any Advance after the tap, so the guest has to be created by the tap itself.
    EXPECT_EQ(GameSetting.LstCustomerCreate.size(), 1u)
        << "the first of the new guests should arrive at once";
    EXPECT_TRUE(play.AdvanceUntil([] { return GameSetting.LstCustomerCreate.size() == 3; }, 40s))
        << "the booster should bring three guests";
}

TEST(LevelScreens, MoreGuestsCostGems) {
    RunningLevel play;
    GameData.boostNeedMoreCus = 0;
    MissGoal();
    ASSERT_TRUE(play.WaitFor("buy-three"));
    play.Advance(2s);
    play.Tap("buy-three");
    // The first try is made with the gems that a test starts with, which are too few. The offer
    // has to stay open and the level paused while the player is told so.
    play.Advance(0.5s);
    EXPECT_TRUE(GameSetting.isOnPause) << "the level should not go on for free";
    ASSERT_TRUE(play.WaitFor("gems-short"));
    play.Advance(1s);
    play.Tap("gems-short/button-close");
    play.Advance(1s);
    GameConstan.SetGem(3 * GameSetting.Price3Customer - GameSetting._x3boost);  // the price of three boosters
    play.Tap("buy-three");
    EXPECT_EQ(GameConstan.GetGem(), 0);
    // Three are bought and one is used at once to continue the level, so 0 + 3 - 1 = 2 remain.
    EXPECT_EQ(GameData.boostNeedMoreCus, 2);
    EXPECT_FALSE(GameSetting.isOnPause);
}

TEST(LevelScreens, DecliningMoreGuestsLosesTheLevel) {
    RunningLevel play;
    GameData.boostNeedMoreCus = 0;
    MissGoal();
    ASSERT_TRUE(play.WaitFor("buy-three"));
    play.Advance(2s);
    // Closing the offer is a decision and not a delay: the level is lost and the result follows.
    play.Tap("button-close");
    EXPECT_TRUE(play.WaitFor("button-replay"));
}

TEST(LevelScreens, ABrokenRuleIsForgivenOnce) {
    RunningLevel play(5);
    GameSetting.isItemFire = true;             // food was burnt, which this level forbids
    ASSERT_TRUE(play.WaitFor("chance-loop"));  // the offer of a second chance
    play.Advance(2s);
    play.Tap("button-use");
    play.Advance(1s);
    // Both have to be reset. A flag that stayed set would break the rule again at once, just as
    // setting it below does.
    EXPECT_FALSE(GameSetting.isOnPause || GameSetting.isItemFire);
    EXPECT_EQ(TheSound().Volume("MusicVol"), 0) << "the music should go on";
    GameSetting.isItemFire = true;
    // The second chance is used up, so the next break leads straight to the result without another
    // offer.
    EXPECT_TRUE(play.WaitFor("button-replay"));
    EXPECT_FALSE(play.IsShown("chance-loop"));
    for (const char* mark : {"goal-mark", "rule-mark"})  // why the level is lost
        EXPECT_EQ(play.Find<Image>(mark)->picture.Name(), "screens/parts/mark-cross") << mark;
}

TEST(LevelScreens, TheAnalyticsOfALossNameTheBrokenRuleAndTheBoosters) {
    RecordedEvents recorded;
    // Swaps in a recorder and keeps the former analytics for the end of the test. The recorder
    // writes into recorded, which therefore has to be declared first and outlive it.
    auto previousAnalytics = std::exchange(TheAnalytics(), std::make_unique<RecordedAnalytics>(recorded));
    for (int rule : {NoRule, NoWasteRule, NoBurnRule, NoGuestLeavesRule}) {
        RunningLevel play(5);
        // A fresh object in each round, so the start of the analytics and its callback run again
        // for every rule.
        MyFirebase = {};
        MyFirebase.IsFirebaseReady();  // starts the analytics
        recorded.startCallback(true);  // the start succeeded
        // Drops what the start itself has reported, so the searches below find only events of this
        // loss.
        recorded.events.clear();
        // Decides which rule the level has. All three rules are broken in each round, so this
        // value alone makes the difference in the report.
        GameSetting.Condition_Level = rule;
        GameSetting.isUsedChanceBoost = true;  // only a rule broken after a second chance is reported
        // Breaks all three rules: food was thrown away, food was burnt, and a guest left hungry.
        GameSetting.isItemRecebin = GameSetting.isItemFire = GameSetting.isHungry = true;
        // A booster chosen before the level.
        GameSetting.isNofire = true;
        GameManage::Instance()->InitGameLose(1);  // 1: the goal was missed, or the rule was broken again
        auto lossEvent =
            std::ranges::find_if(recorded.events, [](auto& event) { return event.starts_with("EndLevel_"); });
        // Has to stop the test on failure, because the checks below read through this iterator.
        ASSERT_NE(lossEvent, recorded.events.end());
        EXPECT_TRUE(std::ranges::any_of(recorded.events, [](auto& event) {
            return event.starts_with("LevelLose ") && event.find(R"("bstNofire":1)") != event.npos;
        }));
        int ruleOfName = 0;
        for (const char* name : {"ItemRecycle", "ItemFire", "CusLeave"}) {  // for the rules 1, 2 and 3
            // The counter rises to 1, 2 and 3 along with the names. For rule 2, ItemRecycle gets
            // False, ItemFire gets True and CusLeave gets False, and without a rule all three get
            // False.
            const std::string value = ++ruleOfName == rule ? "True" : "False";
            EXPECT_NE(lossEvent->find("\"" + std::string(name) + "\":\"" + value + "\""), lossEvent->npos)
                << "rule " << rule << ": " << *lossEvent;
        }
    }
    // The recorder has to go before recorded does at the end of the test. MyFirebase is reset as
    // well, so later tests don't find analytics that have already started.
    TheAnalytics() = std::move(previousAnalytics);
    MyFirebase = {};
}
