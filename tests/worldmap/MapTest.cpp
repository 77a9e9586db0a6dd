// The map, mostly that of the first world.
//
// In storage, "Levels1" is the current level of world 1, "LevelKeyLock1" the first level behind its next gate, and
// "CurentKey1" the number of its keys that the player has. "RankLevel_1_3" is the number of stars won in level 3,
// and "GetKeyDone_1_3" exists if that level's key was awarded. "UnlockRes2" exists if restaurant 2 is open.
#include <gtest/gtest.h>

#include <algorithm>
#include <functional>
#include <string>
#include <tuple>
#include <utility>

#include "app/Pay.h"
#include "app/PendingRewards.h"
#include "level/GameManage.h"
#include "platform/device/Device.h"
#include "platform/sound/Sound.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Input.h"
#include "platform/widgets/ProgressBar.h"
#include "platform/widgets/Text.h"
#include "shop/PiggyBank.h"
#include "social/BestLevel.h"
#include "state/AppHooks.h"
#include "state/EventDispatcher.h"
#include "state/FreeSpin.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/LevelProgress.h"
#include "state/Restaurants.h"
#include "support/OnTheMap.h"
#include "support/RestaurantNumbers.h"
#include "support/SaveScreenshot.h"
#include "support/ScopedAds.h"
#include "worldmap/DragSelectLevel.h"
#include "worldmap/LevelAwards.h"
#include "worldmap/ManageLevel.h"
#include "worldmap/RestaurantPlace.h"
#include "worldmap/RestaurantReward.h"
#include "worldmap/UIMapHandle.h"
#include "worldmap/screens/DeletePrefs.h"

namespace {
// gtest builds a new fixture for each test, so the tutorials are marked as done every time. The
// three helpers for opening the map differ in the second argument of OpenMapAtLevel, the level
// just left: one below the current level after a win, the same level after a loss, and an earlier
// one after a replay.
struct Map : OnTheMap {
    Map() {  // these tutorials have tests of their own
        for (const char* tutorial : {"TutorialMap", "UnlockNofire", "UnlockTimer", "UnlockPrice"})
            Storage().SetString(tutorial, "Ok");
    }
    // These open the map for a player who has just left a level. The current level, or the gate in front of it, then
    // opens by itself, except after the replay of a level before the previous gate.
    void OpenAfterWin(int currentLevel) { OpenMapAtLevel(currentLevel, currentLevel - 1); }
    void OpenAfterLoss(int currentLevel) { OpenMapAtLevel(currentLevel, currentLevel); }
    // Level 3 lies before the first gate at level 11, so nothing opens by itself once the player
    // is past that gate. At level 11 there is no previous gate yet, and the screen of the gate
    // still opens; ANewRestaurantGrantsItsRewardOnce relies on this.
    void OpenAfterReplay(int currentLevel, int replayedLevel = 3) {
        OpenMapAtLevel(currentLevel, replayedLevel);
    }
    // The pause lets the closing popup finish before the next check.
    void PressEscape() {  // the same as Back on a phone
        TheInput().Press(Input::Key::Back);
        play.Advance(1s);
    }
};

TEST_F(Map, ANewPlayerIsLedToTheFirstLevel) {
    TheStage().Open("Map1");
    play.Advance(2s);
    EXPECT_EQ(TopPopupName(), "level-start");
    EXPECT_EQ(GameSetting.Num_Levels, 1);
    EXPECT_EQ(GameSetting.RankLevel, 1);
    play.Tap("button-close");
    play.Advance(1s);
    EXPECT_EQ(TopPopupName(), "");
    EXPECT_FALSE(play.IsShown("cover")) << "taps should no longer be blocked";
    // The test never writes this entry itself, and closing the level's screen without playing must
    // not raise it.
    EXPECT_EQ(Storage().GetInt("Levels1"), 1);
}

// Level 13 means 12 won levels with one star each. Level 3 is then raised to three stars, which
// makes 11 + 3 = 14 of 70 * 3 = 210. The map is opened a second time so that it shows the changed
// stars.
TEST_F(Map, ShowsWhatThePlayerHasReached) {
    // With one of the five hearts missing, the clock for the next heart runs.
    GameConstan.SetHeart(4);
    OpenMapAtLevel(13);
    Storage().SetInt("RankLevel_1_3", 3);
    TheStage().Open("Map1");
    play.Advance(0.1s);
    for (auto [node, text] : {std::pair{"profile-level", "13"},
                              {"profile-stars", "14/210"},
                              {"hearts", "4"},
                              {"keys", "12/70"},
                              {"level-13/number", "13"},
                              {"next-level", "13 - 1"}})
        EXPECT_EQ(play.Find<Text>(node)->PlainText(), text) << node;
    // After level 13, the next gate is at level 21, so that node shows a lock while level 14 is
    // merely closed.
    for (auto [node, picture] : {std::pair{"level-3/stars", "stars-3"},
                                 {"level-4/stars", "stars-1"},
                                 {"level-13/button", "node-current"},
                                 {"level-14/button", "node-closed"},
                                 {"level-21/button", "node-lock"}})
        EXPECT_EQ(play.Find<Image>(node)->picture.Name(), std::string("map1/parts/") + picture) << node;
    const std::string clock = play.Find<Text>("hearts-time")->PlainText();
    // The clock shows the remaining time as text, so the wait has to be longer than a second to
    // change it.
    play.Advance(2.1s);
    EXPECT_NE(play.Find<Text>("hearts-time")->PlainText(), clock)
        << "the time until the next heart should pass";
}

TEST_F(Map, ALevelsScreenShowsItsStarsAndItsGoal) {
    OpenMapAtLevel(12);
    play.Advance(2s);
    ManageLevel::Instance()->OpenLevelScreen(4);  // won with one star
    play.Advance(1s);
    auto textOf = [this](const char* node) { return play.Find<Text>(node)->PlainText(); };
    // The number after the dash is the star to win next: one star is won, so it is 1 + 1 = 2.
    EXPECT_EQ(textOf("level-start/title"), "Level 4-2");
    // Looks for the number alone, so the words around it may change.
    EXPECT_NE(textOf("level-start/goal-text").find(std::to_string(GameSetting.GOAL)), std::string::npos);
    for (auto [star, picture] : {std::pair{"1", "ui/star-on"}, {"2", "ui/star-off"}, {"3", "ui/star-off"}})
        EXPECT_EQ(play.Find<Image>(std::string("rank-star-") + star)->picture.Name(), picture) << star;
    EXPECT_EQ(play.Find<ProgressBar>("level-start/stars")->Value(), 0.5f) << "the second star is next";
}

// Four levels are won, so the player has four keys, but the counter starts at 3 and goes up when
// the flying key lands. The cover blocks taps until then, and the screen of level 5 follows last.
TEST_F(Map, AfterAWinTheKeyFliesInAndTheNextLevelOpens) {
    // These have to be set before the map opens, as the level would have done it.
    GameSetting.isShowKey = GameSetting.isShowCard = true;  // both were just won
    GameSetting.OpenPiggy = GameSetting.TimePiggy = GameSetting.GemPiggyMax = 1;
    PiggyBank::RecordWin();  // the gems for the piggy bank fly at the same time
    OpenAfterWin(5);
    EXPECT_EQ(play.Find<Text>("keys")->PlainText(), "3/70") << "the new key should not have landed yet";
    play.Advance(1s);
    EXPECT_TRUE(play.IsShown("cover")) << "taps should be blocked while the key and the card fly";
    play.Advance(2s);
    EXPECT_EQ(play.Find<Text>("keys")->PlainText(), "4/70");
    EXPECT_FALSE(play.IsShown("cover"));
    play.Advance(1s);
    EXPECT_EQ(TopPopupName(), "level-start");
    EXPECT_EQ(GameSetting.Num_Levels, 5);
    EXPECT_EQ(KeyCount(), 4);
}

TEST_F(Map, MissingKeysAndCardsAreAwardedOnce) {
    // This writes the progress but also opens the map. It is closed again before storage is
    // damaged, because the repair happens when the map opens.
    OpenAfterReplay(9, 2);
    TheStage().Close();
    Storage().DeleteKey("GetKeyDone_1_3");  // level 3 was won, but its key got lost
    Storage().SetInt("CurentKey1", 7);
    Storage().SetInt("RankLevel_2_1", 3);  // won before any of its stars brought a card
    // The first visit restores the lost key, which makes 7 + 1 = 8. The second one must find
    // nothing missing and leave the count at 8.
    for (int visit = 0; visit < 2; ++visit) {
        TheStage().Open("Map1");
        play.Advance(0.1s);
        EXPECT_EQ(KeyCount(), 8);
        EXPECT_TRUE(LevelProgress::HasLevelCard(2, 1)) << "cards of every world pay for jobs in the resort";
    }
}

// The gate at level 21 needs 20 keys, and the player has 19. The button has to find the one level
// whose key is missing, although the player got much further.
TEST_F(Map, AGateThatNeedsMoreKeysLeadsToTheNextKey) {
    OpenAfterReplay(21);                     // level 21 is behind a gate
    // The key, the stars and the count have to change together. A level with stars but no key
    // would look like one whose key got lost, as in MissingKeysAndCardsAreAwardedOnce.
    Storage().DeleteKey("GetKeyDone_1_13");  // as if level 13 had never been won
    Storage().SetInt("RankLevel_1_13", 0);
    Storage().SetInt("CurentKey1", 19);
    play.Advance(2s);
    // Brings the gate onto the screen so that the tap can reach it.
    ManageLevel::Instance()->Scrollmap1(21);
    play.Tap("level-21");
    play.Advance(1s);
    ASSERT_EQ(TopPopupName(), "find-key");
    play.Tap("button-find");
    play.Advance(1s);
    EXPECT_EQ(TopPopupName(), "level-start");
    EXPECT_EQ(GameSetting.Num_Levels, 13);
}

TEST_F(Map, AGateOpensOnceThePlayerHasItsKeys) {
    OpenAfterWin(21);
    play.Advance(2s);
    ASSERT_EQ(TopPopupName(), "unlock-levels");
    play.Tap("button-find");  // "Open it!"
    play.Advance(1.5s);
    // An impatient tap during the animation must not keep the next level's screen from opening
    // afterwards.
    play.Tap("level-21");  // while the new levels fly out of the gate at its place
    play.Advance(2.5s);
    EXPECT_EQ(TopPopupName(), "level-start");
    // The middle of the canvas is x = 0 and its right edge 640. Node 31 is the gate behind the ten
    // new levels, so they fit if it lies left of 500.
    EXPECT_LT(play.Find("level-31")->CanvasPosition().x, 500) << "all new levels should be on the screen";
}

TEST_F(Map, TheLastGatePromisesANewWorldNotMoreLevels) {
    OpenAfterReplay(70);
    play.Advance(2s);
    // Level 70 is the last one of this world, yet its gate still has a node with the next number.
    ManageLevel::Instance()->Scrollmap1(71);  // the gate behind the last level
    play.Advance(1s);
    play.Tap("level-71");
    play.Advance(1s);
    ASSERT_EQ(TopPopupName(), "find-key");
    EXPECT_EQ(play.Find<Text>("find-key/title")->PlainText(), Translate("Unlock New World"));
    // There are no further levels in this world to announce, so that part of the screen stays
    // hidden.
    EXPECT_FALSE(play.IsShown("find-key/levels"));
}

TEST_F(Map, ButtonsWorkWhileTheNextLevelIsOpening) {
    OpenAfterWin(17);
    // Stops at the first moment at which the screen is on top, while it is still opening. A fixed
    // wait could miss the short time in which the buttons below should still react.
    ASSERT_TRUE(play.AdvanceUntil([&] { return TopPopupName() == "level-start"; }, 10s));
    // The place is kept so that the same spot can be tapped twice: first while the level's screen
    // opens, which leads to the shop, and later when it is fully open, which closes it.
    const Vec2 shop = play.Find("tab-shop")->CanvasPosition();
    play.Tap(shop);
    play.Advance(2s);
    EXPECT_TRUE(play.Find("shop"));
    TheInput().onBack();
    play.Advance(1s);
    EXPECT_EQ(TopPopupName(), "level-start");
    play.Tap(shop);
    play.Advance(1s);
    EXPECT_EQ(TopPopupName(), "")
        << "when the level screen has fully opened, a tap beside it should only close it";

    OpenAfterWin(21);
    // The map has just opened and hasn't chosen a screen yet. These changes leave 19 of the 20
    // keys that the gate at level 21 needs.
    Storage().DeleteKey("GetKeyDone_1_8");  // the next gate needs this key, so level 8 opens instead
    Storage().SetInt("RankLevel_1_8", 0);
    Storage().SetInt("CurentKey1", 19);
    ASSERT_TRUE(play.AdvanceUntil([&] { return TopPopupName() == "level-start"; }, 10s));
    play.Tap(play.Find("tab-upgrades")->CanvasPosition());
    play.Advance(1s);
    ASSERT_EQ(TopPopupName(), "upgrade");
    // Level 8 belongs to the first restaurant, but the tab goes by the newest open one, which is
    // the second.
    EXPECT_EQ(GameSetting.IDRestaurant, 2) << "the upgrades of the newest restaurant should open";
    TheInput().onBack();
    play.Advance(1s);
    play.Tap("level-start/button-play");
    // The level that starts must still be level 8 in the first restaurant, although the upgrades
    // of the second one were opened in between.
    EXPECT_TRUE(play.AdvanceUntil([] { return TheStage().SceneName() == "Donut"; }, 10s));
}

// Opening the screen twice shows whether its layout starts from a fixed place. If the goal were
// moved relative to where it stood, it would drift a little further with each opening.
TEST_F(Map, ALevelWithoutARuleLooksTheSameTheSecondTime) {
    OpenAfterReplay(17);
    play.Advance(2s);
    ManageLevel::Instance()->OpenLevelScreen(17);
    play.Advance(1s);
    const Vec2 goal = play.Find("level-start/goal")->position;
    ASSERT_FALSE(play.IsShown("level-start/condition")) << "level 17 should have no rule";
    ManageLevel::Instance()->OpenLevelScreen(17);
    play.Advance(1s);
    EXPECT_EQ(play.Find("level-start/goal")->position, goal);
}

// The restaurant begins at level 41 and needs the 40 keys of the levels before it. At level 25 the
// player has 24 of them, so the bar is filled to 24 / 40 = 0.6.
TEST_F(Map, ALockedRestaurantShowsItsConditionAndReward) {
    OpenAfterReplay(25);
    play.Advance(2s);
    UIMapHandle::Instance()->OnInitUIRestaurantInfo(BurgerTerrace);
    play.Advance(1s);
    SaveScreenshot("locked-restaurant");
    for (auto [node, text] : {std::pair{"from-level", "From level 41"},
                              {"key-count", "24/40"},
                              {"reward-coins", "300"},
                              {"reward-gems", "5"},
                              {"reward-hearts", "30 min"}})
        EXPECT_EQ(play.Find<Text>(std::string("locked-restaurant/") + node)->PlainText(), text);
    EXPECT_EQ(play.Find<ProgressBar>("locked-restaurant/keys")->Value(), 24 / 40.0f);
}

// Ten keys are enough for the gate at level 11, so the hand shows up. It has to stay until the
// reward is claimed, because the restaurant isn't open before that, even if the map is opened
// again in between.
TEST_F(Map, AHandPointsAtAGateThatCanBeOpened) {
    // This has to be set before the map opens. It returns a reference, so the assignment changes
    // the stored flag.
    GameSetting.FromTitleOrResort() = true;
    OpenMapAtLevel(11);
    play.Advance(4s);
    EXPECT_EQ(TopPopupName(), "") << "no screen should open by itself after the title screen";
    EXPECT_TRUE(play.IsShown("lock-hand"));
    UIMapHandle::Instance()->OnInitUIRestaurantInfo(BreakfastHouse);
    play.Advance(1s);
    SaveScreenshot("ready-restaurant");
    EXPECT_FALSE(play.IsShown("locked-restaurant/how"))
        << "the player should not be told how to get keys: they have them all";
    play.Tap("locked-restaurant/button-find");  // with all keys, this leads to the restaurant's opening
    play.Advance(4s);
    ASSERT_EQ(TopPopupName(), "new-restaurant");
    TheStage().Open("Map1");  // as if the game had stopped before the player claimed the reward
    play.Advance(2s);
    EXPECT_TRUE(play.IsShown("lock-hand"));
    // The interrupted opening is shown again by hand, and this time the player claims the reward.
    OpenPopup("new-restaurant");
    play.Advance(4s);
    play.Tap("button-claim");
    play.Advance(8s);
    EXPECT_FALSE(play.IsShown("lock-hand"));
}

// The truck is unlocked at level 22 of world 1. Level 15 is too early and level 23 is late enough;
// in world 2, even level 3 will do, as the player has finished the first world.
TEST_F(Map, TheTruckTabScrollsToTheTruckIfItIsUnlocked) {
    for (auto [world, level, isUnlocked] : {std::tuple{1, 15, false}, {1, 23, true}, {2, 3, true}}) {
        // This also deletes the tutorials that the fixture has marked as done, so those that could
        // get in the way are written again.
        Storage().DeleteAll();
        for (const char* tutorial : {"TutorialMap7", "TusDecorate"}) Storage().SetString(tutorial, "Ok");
        if (isUnlocked) Storage().SetString("TutorialCupcakeMap", "Ok");
        JumpToLevel(world, level);
        play.MarkDailyGiftTaken();
        GameSetting.FromTitleOrResort() = true;
        TheStage().Open("Map" + std::to_string(world));
        play.Advance(2s);
        // Closing one screen can bring up the next one, so this goes on until none is left.
        while (TopPopup()) {
            TopPopup()->HidePopup();
            play.Advance(1s);
        }
        play.Tap("tab-map");
        play.Advance(1.5s);
        play.Tap("places/tab-4");  // the truck
        play.Advance(0.5s);
        if (!isUnlocked) {
            EXPECT_EQ(play.Find<Text>("note/words")->PlainText(), "From level 22");
        }
        play.Advance(2s);
        // With the truck unlocked, the list of places closes and the map scrolls to it. Otherwise
        // the list stays open below the note.
        EXPECT_EQ(TopPopupName(), isUnlocked ? "" : "places") << world << "-" << level;
        EXPECT_EQ(play.IsShown("cupcake-truck"), isUnlocked) << world << "-" << level;
    }
}

TEST_F(Map, ANewRestaurantGrantsItsRewardOnce) {
    OpenAfterReplay(11);
    // Calculated before the opening, so that a reward granted twice would show as a higher number
    // below.
    const int coinsAfterwards = GameConstan.GetCoin() + RestaurantReward::Of(2).coins;
    play.Advance(2s);
    ASSERT_EQ(TopPopupName(), "unlock-levels")
        << "the gate should offer to open: the player has reached it with all keys";
    play.Tap("button-find");  // "Open it!"
    play.Advance(3s);
    ASSERT_EQ(TopPopupName(), "new-restaurant");
    // The screen of the new restaurant alone opens nothing. The claim stores the open restaurant
    // and the next gate at once, without waiting for the coins to land.
    EXPECT_FALSE(Storage().HasKey("UnlockRes2"));
    play.Tap("button-claim");
    EXPECT_EQ(Storage().GetInt("UnlockRes2"), 1);
    EXPECT_EQ(Storage().GetInt("LevelKeyLock1"), 21);
    // Leaving the map now must not lose the coins. GrantAll pays out what is still on its way, and
    // the second visit to the map must not pay it again.
    TheStage().Close();  // while the coins fly
    PendingRewards::GrantAll();
    EXPECT_EQ(GameConstan.GetCoin(), coinsAfterwards);

    TheStage().Open("Map1");
    play.Advance(2s);
    EXPECT_TRUE(ManageLevel::Instance()->LevelButton(11)->IsOpen());
    // A building shows its landmark picture exactly if its restaurant is open. At this point these
    // are the restaurants 1 and 2.
    for (auto* place : TheStage().Root().GetAll<RestaurantPlace>())
        EXPECT_EQ(place->node().Find("building")->Get<Image>()->picture.Name() ==
                      LandmarkPicture(*FindRestaurant(place->restaurant)),
                  place->restaurant <= 2)
            << "only open restaurants should look open: " << place->restaurant;
    EXPECT_EQ(GameConstan.GetCoin(), coinsAfterwards);
}

TEST_F(Map, WithoutAHeartThePlayerCanBuyOneForTheLevel) {
    GameConstan.AddHeart(-5);  // all of them
    // One gem more than the price, so that the rest is 1 and differs from both zero and the price.
    GameConstan.AddGem(GameSetting.priceBuyHeart + 1, /*refresh=*/false);
    OpenAfterLoss(5);
    play.Advance(2s);
    ASSERT_EQ(TopPopupName(), "out-of-hearts");
    play.Tap("button-buy-heart");
    play.Advance(0.2s);
    // After 0.2 seconds the number is still on its way from the old amount to 1.
    EXPECT_NE(play.Find<Text>("gems")->PlainText(), "1") << "the wallet should count down to the rest";
    play.Advance(0.8s);
    EXPECT_EQ(GameConstan.GetHeart(), 1);
    EXPECT_EQ(GameConstan.GetGem(), 1);
    EXPECT_EQ(TopPopupName(), "level-start") << "the level should open: the heart was bought for it";
    // The level's screen is open now, so the offer has to appear on top of it.
    EventDispatcher.Dispatch(EventName::ClickBuyHeart);
    EXPECT_TRUE(play.IsShown("out-of-hearts")) << "a tap on the hearts of the top bar should offer more";
}

// The fifth heart comes back while the offer is open. The tap then has to notice that the hearts
// are full and leave the gems alone.
TEST_F(Map, NobodyPaysForAHeartThatHasJustComeBack) {
    GameConstan.SetHeart(4);
    GameConstan.SetGem(GameSetting.priceBuyHeart);
    OpenMapAtLevel(12);
    OpenPopup("out-of-hearts");
    play.Advance(1s);
    // Moves the clock without letting the game run, so the tap comes before the screen could react
    // to the new heart.
    play.now = play.now + GameConstan.timeCoutHeart;
    play.Tap("button-buy-heart");
    EXPECT_EQ(GameConstan.GetGem(), GameSetting.priceBuyHeart);
}

// The button that costs something can appear right under the finger.
TEST_F(Map, APlayerWhoKeepsTappingPaysForNothing) {
    const ScopedAds ads;
    OpenMapAtLevel(12);
    play.Advance(2s);
    for (auto [screen, button] : {std::pair{"out-of-hearts", "button-buy-heart"},
                                  {"cupcakes", "button-upgrade"},
                                  {"spin-wheel", "button-spin"},
                                  {"limited-offer", "buy"}}) {
        SCOPED_TRACE(screen);
        // Closes all popups in a row and then waits once, so that none is still moving when the
        // next check begins.
        auto closeAll = [&] {
            while (UIPopup* popup = TopPopup()) popup->HidePopup();
            play.Advance(1s);
        };
        GameConstan.SetHeart(0);
        GameConstan.SetCoin(1000);
        GameConstan.SetGem(1000);
        // The day's free spin would cost nothing, and hasPaid couldn't notice it.
        MarkFreeSpinUsed();
        auto hasPaid = [&] {  // another popup: the store's
            // A tap counts as paid if coins or gems went down, or if another popup took the place
            // of this one, as for an offer that is bought with real money.
            return GameConstan.GetCoin() < 1000 || GameConstan.GetGem() < 1000 || TopPopupName() != screen;
        };
        OpenPopup(screen);
        play.Advance(1.5s);
        // The screen is opened once just to learn where its button will be. It is then closed, so
        // that the tapping can start on the bare map.
        const Vec2 place = play.Find(std::string(screen) + "/" + button)->CanvasPosition();
        closeAll();
        play.Tap(place);
        OpenPopup(screen);
        // Twelve taps at intervals of 0.3 seconds last 3.6 seconds, far longer than the screen
        // needs to open. They must still be ignored, as the player hasn't paused since the button
        // appeared.
        for (int tap = 0; tap < 12; ++tap) {
            play.Advance(0.3s);
            play.Tap(place);
        }
        EXPECT_FALSE(hasPaid());
        // A pause of one second ends the series, so the next tap is taken as a decision.
        play.Advance(1s);
        play.Tap(place);
        play.Advance(0.1s);
        EXPECT_TRUE(hasPaid()) << "after a pause, the first tap should count";
        closeAll();
    }
}

// Here the button was already visible at the first tap, so the second one is clearly meant for it.
// The protection that APlayerWhoKeepsTappingPaysForNothing checks must not swallow it, even after
// just 0.3 seconds.
TEST_F(Map, APlayerWhoJustMissedAButtonCanTapItAtOnce) {
    const ScopedAds ads;
    GameConstan.SetGem(1000);
    OpenMapAtLevel(12);
    play.Advance(2s);
    OpenPopup("cupcakes");
    play.Advance(1.5s);
    const Vec2 price = play.Find("cupcakes/button-upgrade")->CanvasPosition();
    play.Tap(price + Vec2{0, 50});  // just above it
    EXPECT_EQ(GameConstan.GetGem(), 1000);
    play.Advance(0.3s);
    play.Tap(price);
    EXPECT_LT(GameConstan.GetGem(), 1000);

    TopPopup()->HidePopup();
    play.Advance(1s);
    const Vec2 ad = play.Find("column-right/button-video")->CanvasPosition();
    // 55 units to the left is outside the button, so this tap reaches the map and must not delay
    // the next one.
    play.Tap(ad - Vec2{55, 0});  // just beside it, on the landscape
    play.Advance(0.3s);
    play.Tap(ad);
    EXPECT_TRUE(AppHooks.IsAdActive());
}

TEST_F(Map, ATapThatWasMeantForTheMapBuysNoHeart) {
    GameConstan.SetHeart(0);
    GameConstan.SetGem(100);
    OpenAfterLoss(12);
    ASSERT_TRUE(play.AdvanceUntil([] { return TopPopupName() == "out-of-hearts"; }, 5s));
    // A tap at this moment was aimed at what lay there before the screen came up. After 0.6 more
    // seconds, the player has had time to see the button, and the same tap buys a heart.
    play.Advance(0.3s);  // the screen is still opening
    play.Tap(play.Find("button-buy-heart")->CanvasPosition());
    EXPECT_EQ(GameConstan.GetGem(), 100);
    play.Advance(0.6s);
    play.Tap("button-buy-heart");
    EXPECT_LT(GameConstan.GetGem(), 100);
}

TEST_F(Map, AQuickPlayerCanStartAnAdRightAfterClosingAScreen) {
    const ScopedAds ads;
    OpenMapAtLevel(12);
    play.Advance(2s);
    OpenPopup("cupcakes");
    play.Advance(1.5s);
    play.Tap("cupcakes/button-close");
    // The two places are close together, but after 0.6 seconds the second tap is no longer a
    // double tap. ADoubleTapOnTheXHitsNothingBehindIt checks the opposite case, with 0.2 seconds.
    play.Advance(0.6s);
    play.Tap("column-right/button-video");  // close to the X
    EXPECT_TRUE(AppHooks.IsAdActive());
}

TEST_F(Map, AnImpatientPlayerCanBuyAHeart) {
    GameConstan.AddHeart(-5);  // all of them
    GameConstan.AddGem(100, /*refresh=*/false);
    OpenAfterLoss(5);
    ASSERT_TRUE(play.AdvanceUntil([] { return TopPopupName() == "out-of-hearts"; }, 5s));
    play.Advance(0.6s);
    const Vec2 button = play.Find("button-buy-heart")->CanvasPosition();
    // One of six taps at intervals of 0.45 seconds has to get through, whereas those at 0.3
    // seconds in APlayerWhoKeepsTappingPaysForNothing must not. The loop ends with the first
    // heart, so no second one is bought.
    for (int tap = 0; tap < 6 && GameConstan.GetHeart() == 0; ++tap) {
        play.Tap(button);
        play.Advance(0.45s);
    }
    EXPECT_EQ(GameConstan.GetHeart(), 1);
}

TEST_F(Map, TheAvatarStandsOnlyInTheLastWorldEntered) {
    for (bool hasEnteredNextWorld : {false, true}) {
        // A stored level of world 2 means that the player has entered it. The avatar then stands
        // there and is missing from the first map.
        if (hasEnteredNextWorld) Storage().SetInt("Levels2", 1);
        OpenMapAtLevel(12);
        play.Advance(2s);
        EXPECT_EQ(play.IsShown("avatar"), !hasEnteredNextWorld);
    }
}

// The avatar node moves along the path, and its pin adds the hop relative to it. A walk that
// begins in the middle of a hop must not leave the pin lifted or squashed.
TEST_F(Map, TheAvatarHopsToTheNextLevelAndLandsThere) {
    OpenAfterWin(5);
    const Node &avatar = *play.Find("avatar"), &pin = *play.Find("avatar-pin");
    auto isInTheAir = [&] { return pin.position.y > 20; };
    ASSERT_TRUE(play.AdvanceUntil(isInTheAir, 3s));
    Storage().SetInt("Levels1", 6);
    ManageLevel::Instance()->ReUpdateUI();  // the second walk begins before the first one has ended
    // Gives the interrupted hop time to end, so that the next wait catches a hop of the second
    // walk.
    play.Advance(0.6s);
    ASSERT_TRUE(play.AdvanceUntil(isInTheAir, 1s));
    play.Advance(1s);
    // Compared exactly: the last step has to set the final place, not just come near it.
    EXPECT_EQ(avatar.position.x, play.Find("level-6")->position.x);
    EXPECT_EQ(pin.position, Vec2{});
    EXPECT_EQ(pin.scale, (Vec2{1, 1}));
}

TEST_F(Map, EscapeOrATapOutsideClosesTheTopmostScreen) {
    OpenMapAtLevel(12);
    play.Advance(2s);
    auto open = [&](const char* screen) {
        OpenPopup(screen);
        play.Advance(1.5s);
    };
    // The map may have opened a screen by itself, which would lie below the ones opened here.
    if (!TopPopupName().empty()) PressEscape();
    open("keys-info");
    open("cards-info");
    PressEscape();
    EXPECT_EQ(TopPopupName(), "keys-info");
    const Node& panel = *play.Find("keys-info/popup");
    // Takes a point 30 units inside a corner of the panel and converts it to the canvas, because
    // Tap expects canvas positions.
    play.Tap(panel.ToCanvas() * (panel.Bounds().origin + Vec2{30, 30}));
    play.Advance(1s);
    EXPECT_EQ(TopPopupName(), "keys-info") << "a tap inside the popup should not close it";
    // The left edge is at -640, so this is just inside the canvas, but outside the panel.
    play.Tap(Vec2{-620, -20});  // beside the popup
    play.Advance(1s);
    EXPECT_EQ(TopPopupName(), "");
    open("full-hearts");
    PressEscape();
    EXPECT_EQ(TopPopupName(), "") << "Escape should press the only button";
    play.Tap("button-worlds");
    play.Advance(1.5s);
    EXPECT_EQ(TopPopupName(), "worlds");
}

TEST_F(Map, ADoubleTapOnTheXHitsNothingBehindIt) {
    OpenMapAtLevel(12);
    play.Advance(2s);
    play.Tap("tab-upgrades");
    play.Advance(1.5s);
    const Vec2 closeButton = play.Find("upgrade/popup/button-close")->CanvasPosition();
    play.Tap(closeButton);
    // 0.2 seconds make it a double tap. By then the X has closed the screen, and the button of the
    // spin wheel lies under the finger.
    play.Advance(0.2s);
    play.Tap(closeButton);
    play.Advance(1s);
    EXPECT_EQ(TopPopupName(), "") << "the second tap should not reach the button of the spin wheel";
}

TEST_F(Map, AScreenClosedWithEscapeReopensAtTheNextTap) {
    OpenMapAtLevel(12);
    play.Advance(2s);
    play.Tap("tab-upgrades");
    play.Advance(1.5s);
    // Back closes the screen without a tap, so the two taps on the tab follow each other at the
    // same place. PressEscape would wait a second, too long to catch a tap that is ignored.
    TheInput().Press(Input::Key::Back);
    play.Advance(0.3s);
    play.Tap("tab-upgrades");
    play.Advance(1s);
    EXPECT_EQ(TopPopupName(), "upgrade")
        << "a tap at the same position as the last one should not be ignored as a double tap";
}

TEST_F(Map, EscapeWorksRightAfterATap) {
    OpenMapAtLevel(12);
    play.Advance(2s);
    bool hasPaid = false;
    Pay({.coins = 1000}, [&] { hasPaid = true; });  // the player has neither coins nor gems
    play.Advance(1.5s);
    play.Tap("coins-short/button-pay");
    play.Advance(1.5s);
    play.Tap("gems-short/button-close");
    play.Advance(0.2s);
    PressEscape();
    EXPECT_EQ(TopPopupName(), "") << "Escape should close the next popup, too";
    EXPECT_FALSE(hasPaid);
}

TEST_F(Map, AnAdEarnsAHeartAndIsThenUnavailableForAWhile) {
    auto previousHasInternet = AppHooks.HasInternet;
    int ads = 0;
    AppHooks.HasInternet = [] { return true; };
    AppHooks.ShowRewardedVideo = [&](const std::string&, const std::function<void(bool)>& done) {
        ++ads;
        // Reports the end of the ad at once, before ShowRewardedVideo returns.
        done(true);  // watched to the end
    };
    OpenMapAtLevel(9);
    EXPECT_FALSE(play.IsShown("hearts-plus")) << "with full hearts, there should be no button for more";
    GameConstan.SetHeart(2);
    // The first visit raises the hearts from 2 to 3 and closes the screen. On the second one the
    // ad isn't available yet, so the tap changes nothing and the screen stays.
    for (int visit = 0; visit < 2; ++visit) {
        OpenPopup("out-of-hearts");
        play.Advance(1s);
        play.Tap("button-watch");
        play.Advance(1s);
        EXPECT_EQ(GameConstan.GetHeart(), 3);
        EXPECT_TRUE(play.IsShown("hearts-plus"));
        EXPECT_EQ(TopPopupName(), visit == 0 ? "" : "out-of-hearts");
    }
    EXPECT_EQ(ads, 1);
    // This hook refers to the local variable ads, so it must be gone before the test ends.
    AppHooks.ShowRewardedVideo = {};
    AppHooks.HasInternet = previousHasInternet;
}

TEST_F(Map, NothingOpensByItselfIfThePlayerTouchesTheMap) {
    allowedDueScreens = {"helper-pack"};
    GameSetting.localPriceDictionary = {{"helpers", "$1.99"}};  // nothing is offered before its price is known
    Storage().SetInt("GameLost", 1);  // the map offers help after an odd number of losses
    // Three visits after a win: in the first one the player touches the map, so nothing opens.
    // That must not use up the offer, which comes in the second visit. In the third it has been
    // shown already, and the level opens directly.
    for (const std::string expected : {"", "helper-pack", "level-start"}) {  // the offer appears only once
        const bool touchesMap = expected.empty();
        OpenAfterWin(30);
        play.Advance(0.8s);
        // A short drag of 40 units is enough to count as a touch. It comes before the map has
        // opened anything.
        if (touchesMap) play.Drag({-380, -250}, {-340, -250});
        play.Advance(4s);
        EXPECT_EQ(TopPopupName(), expected);
        TheStage().Close();
    }
}

// The player may want to replay that level again.
TEST_F(Map, AfterAReplayOnlyTheDailyGiftLeadsToTheCurrentLevel) {
    allowedDueScreens = {"helper-pack", "daily-bonus"};
    GameSetting.localPriceDictionary = {{"helpers", "$1.99"}};  // nothing is offered before its price is known
    Storage().SetInt("GameLost", 1);
    // Both screens appear after a replay of level 3. Closing the offer leaves the player on the
    // map, while closing the gift leads on to level 30.
    for (auto [screen, nextScreen] : {std::pair{"helper-pack", ""}, {"daily-bonus", "level-start"}}) {
        OpenAfterReplay(30);
        play.Advance(2s);
        ASSERT_EQ(TopPopupName(), screen);
        TopPopup()->HidePopup();
        play.Advance(2s);
        EXPECT_EQ(TopPopupName(), nextScreen);
        // Written at the end of a turn, for the second one. The gift comes before offers, so if it
        // were due from the start, the helper pack couldn't be first.
        Storage().SetString("TimeLogin", (play.now + -86400).ToString());  // the next gift is due
    }
}

TEST_F(Map, AnEagerPlayerMissesNeitherTutorialsNorTheDailyGift) {
    Storage().SetString("TimeLogin", (play.now + -86400).ToString());  // today's gift is due
    for (auto [level, screen] :
         {std::pair{8, "tutorial-replay"}, {10, "tutorial-resort"}, {12, "daily-bonus"}})
        for (auto pause : {0.3s, 1.1s}) {  // with the second one, the first tap comes just as the screen opens
            SCOPED_TRACE(screen + (" " + std::to_string(pause.count())));
            allowedDueScreens = {screen};
            OpenAfterWin(level);
            const Vec2 playButton = play.Find("button-quick-play")->CanvasPosition();
            // With 0.3 seconds, the button is tapped 8 times, from 0.3 to 2.4 seconds; with 1.1
            // seconds twice, at 1.1 and 2.2.
            for (auto time = 0s + pause; time < 2.5s; time += pause) {
                play.Advance(pause);
                play.Tap(playButton);
            }
            // Asks what was shown, not what is open, because one of the taps may have closed the
            // screen already.
            EXPECT_TRUE(ManageLevel::Instance()->dueScreens.shownScreens.contains(screen));
            EXPECT_FALSE(play.IsShown("level-start"));
        }
    ASSERT_EQ(TopPopupName(), "daily-bonus");
    TopPopup()->HidePopup();
    play.Advance(2s);
    EXPECT_EQ(TopPopupName(), "level-start") << "after the gift, the next level should open by itself";
}

TEST_F(Map, NoButtonHidesTheCurrentLevelOrTheNextGate) {
    constexpr float ButtonMargin = 140, HalfLevelWidth = 50;
    // The aspect ratios are 16:9, 4:3 and 20:9. The levels lie at the start of the map, just
    // before a gate and behind the first one.
    for (Vec2 canvas : {Vec2{1280, 720}, {1280, 960}, {1600, 720}})
        for (int level : {2, 4, 5, 9, 12, 15}) {
            SCOPED_TRACE("level " + std::to_string(level) + ", aspect ratio " +
                         std::to_string(canvas.x / canvas.y));
            TheDevice().canvasSize = canvas;
            OpenAfterWin(level);
            play.Advance(0.2s);
            const float rightEdge = canvas.x / 2,
                        gateX = play.Find(level < 11 ? "level-11" : "level-21")->CanvasPosition().x;
            // On a canvas 1280 wide, the left edge is at -640. Level 3 has to lie right of -500,
            // beyond the buttons, whereas level 1 needs only its own half width and may go as far
            // as -590.
            for (int shown : {level - 1, level}) {  // the avatar is still at the level that was won
                const bool hasButtonsAtLeftEdge = shown >= 3;
                EXPECT_GT(play.Find("level-" + std::to_string(shown))->CanvasPosition().x,
                          -rightEdge + (hasButtonsAtLeftEdge ? ButtonMargin : HalfLevelWidth));
            }
            // The gate and the restaurants may also be off the screen.
            EXPECT_TRUE(gateX < rightEdge - ButtonMargin || gateX > rightEdge + HalfLevelWidth) << gateX;
            // A restaurant is either clear of the buttons or off the screen. With a right edge at
            // 640, that means an x below 500 or from 640 on.
            for (auto* place : TheStage().Root().GetAll<RestaurantPlace>()) {
                const float restaurantX = place->node().CanvasPosition().x;
                EXPECT_TRUE(restaurantX < rightEdge - ButtonMargin || restaurantX >= rightEdge)
                    << "restaurant " << place->restaurant;
            }
            const Node& current = *play.Find("level-" + std::to_string(level));
            // Noted shortly after opening: the map should already be where it will stay, so that
            // nothing moves once the level's screen covers it.
            const float currentX = current.CanvasPosition().x;
            play.Advance(4s);
            EXPECT_EQ(TopPopupName(), "level-start");
            EXPECT_NEAR(current.CanvasPosition().x, currentX, 1)
                << "the map should not move below the level's screen";
            TheStage().Close();
        }
}

TEST_F(Map, AfterAReplayWideScreensAlsoShowTheCurrentLevel) {
    TheDevice().canvasSize = {1600, 720};
    OpenAfterReplay(16, 7);
    play.Advance(0.2s);
    // Half of 1600 is 800, and 140 units at each edge belong to the buttons, which leaves -660 to
    // 660 for both levels.
    EXPECT_GT(play.Find("level-7")->CanvasPosition().x, -660);
    EXPECT_LT(play.Find("level-16")->CanvasPosition().x, 660);
}

TEST_F(Map, ANewRestaurantsFirstTenLevelsFitOnTheScreen) {
    for (const Restaurant& restaurant : Restaurants) {
        if (restaurant.world == 0) continue;  // not on any map
        SCOPED_TRACE(restaurant.theme);
        const std::string world = std::to_string(restaurant.world);
        Storage().SetInt("Levels" + world, restaurant.firstLevel);
        // The stored progress is that of a player who has just opened this restaurant: its first
        // level is the current one, and the next gate follows after ten levels.
        Storage().SetInt("LevelKeyLock" + world, restaurant.firstLevel + 10);
        Storage().SetString("UnlockRes" + std::to_string(restaurant.id), "1");
        TheStage().Open("Map" + world);
        auto levelX = [&](int level) {
            return play.Find("level-" + std::to_string(level))->CanvasPosition().x;
        };
        // The map can get to this place in two ways: by scrolling to the new restaurant or to its
        // first level. Both have to leave room for all ten levels and the gate behind them.
        for (bool hasJustOpened : {true, false}) {
            if (hasJustOpened) ManageLevel::Instance()->ScrollToRestaurant(restaurant.id, 0);
            else ManageLevel::Instance()->Scrollmap1(restaurant.firstLevel);
            // New players have no buttons at the left edge.
            EXPECT_GT(levelX(restaurant.firstLevel), restaurant.id == 1 ? -590 : -500);
            EXPECT_LT(levelX(restaurant.firstLevel + 10), 500);
        }
        TheDevice().canvasSize = {1280, 960};  // too narrow for all ten
        play.Advance(0.1s);
        ManageLevel::Instance()->ScrollToRestaurant(restaurant.id, 0);
        EXPECT_GT(levelX(restaurant.firstLevel), restaurant.id == 1 ? -590 : -500);
        // Sets the size back before the next restaurant is checked, as its limits are meant for
        // this canvas.
        TheDevice().canvasSize = {1280, 720};
        TheStage().Close();
    }
}

TEST_F(Map, DraggingScrollsTheMapAndOpensNothing) {
    OpenAfterReplay(30);
    play.Advance(2s);
    auto* land = play.Find("land");
    ManageLevel::Instance()->Scrollmap1(20);
    float previousX = land->position.x;
    Vec2 level = play.Find("level-20")->CanvasPosition();
    // The drag starts on a level's button, which must not count as a tap on it. The land has to
    // follow for at least 250 of the 300 units, so a small loss at the start is allowed.
    play.Drag(level, level + Vec2{-300, 0});
    EXPECT_LT(land->position.x, previousX - 250);
    // Twelve drags of 1000 units each try to pull the map far beyond its left edge, where the land
    // is at position 0.
    for (int drag = 0; drag < 12; ++drag) play.Drag({-500, -250}, {500, -250}, 0.1s);
    play.Advance(2s);
    EXPECT_NEAR(land->position.x, 0, 1) << "the map should stop at its left edge";
    EXPECT_EQ(TopPopupName(), "");
}

// JumpToLevel() and UndoWin() are tools for testers.
TEST_F(Map, ProgressIsConsistentAfterATestersJump) {
    struct Case {
        int level, nextGate;
        bool isBreakfastOpen, isBurgerOpen;
    };
    // A player at level 11, 21 or 41 stands in front of a closed gate, so nextGate is the level
    // itself. One level further, at 12, that gate is open, the next one is at 21, and the
    // breakfast restaurant is open, too.
    for (auto [level, nextGate, isBreakfastOpen, isBurgerOpen] :
         {Case{1, 11, false, false}, Case{11, 11, false, false}, Case{12, 21, true, false},
          Case{21, 21, true, false}, Case{25, 31, true, false}, Case{30, 31, true, false},
          Case{41, 41, true, false}, Case{70, 71, true, true}}) {
        // Nothing of the previous jump may remain, or it could hide an entry that this jump fails
        // to write.
        Storage().DeleteAll();
        EXPECT_TRUE(JumpToLevel(1, level));
        auto progress = WorldProgress::Of(1);
        EXPECT_EQ(progress.currentLevel, level);
        EXPECT_EQ(BestLevel::OfPlayer().level, level);
        EXPECT_EQ(progress.nextGate, nextGate) << "level " << level;
        EXPECT_EQ(progress.keyCount, level - 1);
        EXPECT_EQ(progress.openRestaurants.contains(BreakfastHouse), isBreakfastOpen) << "level " << level;
        EXPECT_EQ(progress.openRestaurants.contains(BurgerTerrace), isBurgerOpen) << "level " << level;
    }
    EXPECT_FALSE(JumpToLevel(1, 71)) << "the first world has only 70 levels";
    EXPECT_FALSE(JumpToLevel(4, 1)) << "there is no fourth world";
    // The last argument is the star to take back, so 3 leaves 2. Level 70 comes with 69 keys, and
    // one less makes 68, which also shows that the two refused jumps changed nothing.
    LevelProgress::UndoWin(1, 20, 3);  // leaves two stars and takes back the key
    EXPECT_FALSE(LevelProgress::HasLevelKey(1, 20));
    EXPECT_EQ(LevelProgress::KeyCount(1), 68);
    EXPECT_EQ(LevelProgress::StarsWon(1, 20), 2);
}

// The player goes from the map to a level, wins it, returns to the map, and so on.
TEST_F(Map, EveryWinGrantsItsRewardsOnce) {
    TheStage().Open("Map1");
    // These totals grow with each win and are compared with the wallet after each return, so a
    // reward that is missing or paid twice shows up at its level.
    int coins = GameConstan.GetCoin(), gems = GameConstan.GetGem();
    for (int level : {1, 2, 3}) {
        ASSERT_TRUE(play.AdvanceUntil([&] { return TopPopupName() == "level-start"; }, 20s))
            << "before level " << level;
        EXPECT_EQ(GameSetting.Num_Levels, level);
        // The first star of level 3 brings a key and a card, so only the card is shown.
        EXPECT_EQ(play.IsShown("next-card"), level == 3);
        EXPECT_EQ(play.IsShown("next-key"), level != 3);
        play.Advance(1s);
        play.Tap("button-play");
        // There is no GameManage before the level's scene has loaded, so the pointer is checked
        // before the flag.
        ASSERT_TRUE(play.AdvanceUntil([] { return GameManage::Instance() && GameSetting.isStartGame; }, 30s));
        GameManage::Instance()->TestButton(1);  // wins
        ASSERT_TRUE(play.AdvanceUntil([&] { return play.IsShown("button-continue"); }, 20s));
        play.Advance(3s);
        EXPECT_EQ(play.IsShown("win/card-tile"), level == 3);
        EXPECT_EQ(play.IsShown("win/key-tile"), level != 3);
        // TakePlayedClips also empties the list, so the music of an earlier win can't count for
        // this one.
        EXPECT_GT(std::ranges::count(TheSound().TakePlayedClips(), "music/win1"), 0);
        EXPECT_TRUE(play.IsShown("win/star-1") && !play.IsShown("win/star-2"));
        EXPECT_EQ(play.Find<Text>("win-coins")->PlainText(), std::to_string(GameSetting.Current_Coins));
        // Read while the win screen is open, as this is the amount that the level adds to the
        // wallet.
        coins += GameSetting.Current_Coins;
        gems += GameSetting.Bonus3Star;  // Bonus3Star: the gems for any win
        play.Tap("button-continue");
        ASSERT_TRUE(play.AdvanceUntil([] { return TheStage().SceneName() == "Map1"; }, 20s));
        EXPECT_EQ(GameConstan.GetCoin(), coins);
        EXPECT_EQ(GameConstan.GetGem(), gems);
        EXPECT_EQ(LevelProgress::StarsWon(1, level), 1);
        EXPECT_EQ(LevelProgress::CurrentLevel(1), level + 1);
        int expectedKeys = 0, expectedCards = 0;
        // Adds up the awards of all levels won so far; a true comparison counts as 1. After level
        // 3 this makes three keys and one card.
        for (int wonLevel = 1; wonLevel <= level; ++wonLevel) {
            const LevelAwards awards = LevelAwards::Of(1, wonLevel);  // so far, only the first star has been won
            expectedKeys += awards.keyStar == 1;
            expectedCards += awards.cardStar == 1;
        }
        EXPECT_EQ(KeyCount(), expectedKeys);
        EXPECT_EQ(LevelProgress::CardCount(), expectedCards);
    }
    play.Advance(5s);
    EXPECT_EQ(play.Find<Text>("coins")->PlainText(), std::to_string(coins));
    // Wins cost no hearts, so all five are left after three levels.
    EXPECT_EQ(GameConstan.GetHeart(), 5);
}

// The wallet starts at 45 and counts up to 50. The 11 gems arrive on the way, so it has to end at
// 50 + 11 = 61; a target fixed at the start would leave it at 50.
TEST_F(Map, TheWalletIncludesGemsThatArriveWhileItCountsUp) {
    GameConstan.SetGem(50);
    GameSetting.Current_Gems_Temp = 45;  // before the level
    OpenAfterWin(5);
    play.Advance(0.7s);                  // the wallet is counting up to 50
    PendingRewards().Add({.gems = 11});  // granted at once, like a purchase that was approved late
    play.Advance(2s);
    EXPECT_EQ(play.Find<Text>("gems")->PlainText(), "61");
}

TEST_F(Map, ALostLevelOpensAgainOnTheMap) {
    OpenAfterLoss(4);
    ASSERT_TRUE(play.AdvanceUntil([&] { return TopPopupName() == "level-start"; }, 5s));
    play.Advance(1s);
    play.Tap("button-play");
    ASSERT_TRUE(play.AdvanceUntil([] { return GameManage::Instance() && GameSetting.isStartGame; }, 30s));
    // Half of the goal should fill half of the bar on the lose screen. The tolerance of 0.1 below
    // allows for rounding.
    GameSetting.Current_Coins = GameSetting.GOAL / 2;  // the goal is coins
    TheSound().TakePlayedClips();                      // forgets earlier sounds
    GameManage::Instance()->TestButton(2);             // loses
    ASSERT_TRUE(play.AdvanceUntil([&] { return play.IsShown("button-map"); }, 20s));
    EXPECT_GT(std::ranges::count(TheSound().TakePlayedClips(), "music/lose"), 0);
    EXPECT_TRUE(play.IsShown("lose/heart-taken"));
    EXPECT_EQ(play.Find<Image>("lose/goal-mark")->picture.Name(), "screens/parts/mark-cross");
    EXPECT_NEAR(play.Find<ProgressBar>("lose/goal-bar")->Value(), 0.5, 0.1);
    play.Advance(2s);
    play.Tap("button-map");
    // Waits for the scene and the popup together, since the level's screen opens only some time
    // after the map.
    ASSERT_TRUE(play.AdvanceUntil(
        [&] { return TheStage().SceneName() == "Map1" && TopPopupName() == "level-start"; }, 20s));
    EXPECT_EQ(GameSetting.Num_Levels, 4);
    EXPECT_EQ(GameConstan.GetHeart(), 4) << "the loss should cost one of the five hearts";
}
}  // namespace
