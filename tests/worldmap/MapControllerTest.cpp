// The bars of buttons around the map.
#include <gtest/gtest.h>

#include <algorithm>
#include <string>

#include "platform/device/Device.h"
#include "platform/widgets/Text.h"
#include "state/Achievements.h"
#include "state/AppHooks.h"
#include "state/DailyGift.h"
#include "state/GameConstan.h"
#include "state/LevelProgress.h"
#include "state/Missions.h"
#include "support/QuietMap.h"
#include "worldmap/MapButtons.h"
#include "worldmap/MapController.h"

namespace {
// Slightly longer than the interval, so at least one update falls into it wherever in the second
// the wait begins.
constexpr auto UntilNextUpdate = 1.1s;  // the map updates its buttons and badges every second

struct MapBars : QuietMap {};
}  // namespace

// Goes through the tables of buttons and badges instead of a list of names, so a new row is
// checked, too. IsSelfActive looks at a node's own state; whether its bar is hidden is compared
// separately.
TEST_F(MapBars, ShowOnlyAvailableButtons) {
    OpenQuietMap(12);
    for (const MapButton& row : MapButtons()) {
        Node* button = play.Find(std::string(row.nodeName));
        ASSERT_TRUE(button) << row.nodeName;
        EXPECT_EQ(button->IsSelfActive(), row.IsAvailable()) << row.nodeName;
        EXPECT_EQ(button->Parent()->IsSelfActive(),
                  std::ranges::any_of(button->Parent()->Children(), &Node::IsSelfActive))
            << "a bar should be shown if and only if one of its buttons is: " << button->Parent()->name;
    }
    for (const MapBadge& row : MapBadges()) EXPECT_TRUE(play.Find(std::string(row.nodeName))) << row.nodeName;
}

TEST_F(MapBars, NewPlayersGetTheirButtonsOneByOne) {
    OpenQuietMap(2);
    for (const char* button : {"button-daily", "button-awards", "button-offers", "button-worlds"})
        EXPECT_FALSE(play.IsShown(button)) << button;
    EXPECT_TRUE(play.IsShown("tab-shop"));
    // The player has just won the first star of the previous level, which unlocks the daily gift.
    GameSetting.RankLevel = 1;
    // The second argument is the level just left. It is one below the current level, which makes
    // this a return after a win.
    OpenMapAtLevel(DailyGift::FirstLevel, DailyGift::FirstLevel - 1);
    play.Advance(0.1s);
    // The button is already in its bar, but scaled to zero until its entrance.
    EXPECT_EQ(play.Find("button-daily")->scale, Vec2{}) << "the new button should appear a little later";
    play.Advance(3s);
    EXPECT_EQ(play.Find("button-daily")->scale, (Vec2{1, 1}));
}

TEST_F(MapBars, ABadgeShowsThatAnUpgradeIsAffordable) {
    for (int coins : {0, 830}) {  // 830 are more than enough for the recommended upgrade
        GameConstan.SetCoin(coins);
        OpenMapAtLevel(12);
        play.Advance(0.1s);
        EXPECT_EQ(play.IsShown("upgrades-note"), coins > 0);
        // The next turn has to open a new map with the other number of coins.
        TheStage().Close();
    }
}

TEST_F(MapBars, TheResortsBadgeCountsTheJobsThatThePlayerCanPay) {
    // Starts one level too early, then raises the stored level while the map is open. The periodic
    // update has to notice this without the map being opened again.
    OpenQuietMap(GameSetting.UnlockDecorate - 1);
    EXPECT_FALSE(play.IsShown("resort-note"));
    Storage().SetInt("Levels1", GameSetting.UnlockDecorate);  // the player reaches the level that opens the resort
    play.Advance(UntilNextUpdate);
    EXPECT_TRUE(play.IsShown("resort-note")) << "the first job is free";
    // With the free job done, the remaining ones cost cards. None can be paid with 0 cards, and 1
    // card brings the badge back.
    Missions::CompleteJob(1);
    LevelProgress::SetCardCount(0);
    play.Advance(UntilNextUpdate);
    EXPECT_FALSE(play.IsShown("resort-note")) << "the player has no cards";
    LevelProgress::SetCardCount(1);
    play.Advance(UntilNextUpdate);
    EXPECT_TRUE(play.IsShown("resort-note"));
    EXPECT_EQ(play.Find<Text>("resort-note/number")->PlainText(),
              std::to_string(Missions::AvailableJobs().size()));
}

TEST_F(MapBars, AnIconShowsWhileThereIsNoConnection) {
    auto previousHasInternet = AppHooks.HasInternet;
    OpenQuietMap(12);
    // The last value checks that the icon also goes away again. The hook copies isOnline because
    // it stays installed after this turn of the loop has ended.
    for (bool isOnline : {true, false, true}) {
        AppHooks.HasInternet = [=] { return isOnline; };
        play.Advance(UntilNextUpdate);
        EXPECT_EQ(play.IsShown("no-network"), !isOnline);
    }
    // AppHooks is shared by all tests, so the changed hook must not stay behind.
    AppHooks.HasInternet = previousHasInternet;
}

TEST_F(MapBars, StayHiddenFromHidenNavToShowNav) {
    OpenQuietMap(25);
    float shownY = play.Find("top-bar")->position.y;
    // The y axis points up, so the top bar leaves the canvas with a growing y.
    auto isHidden = [&] { return play.Find("top-bar")->position.y > shownY + 50; };
    MapController::Instance()->HidenNav();
    play.Advance(2s);
    EXPECT_TRUE(isHidden());
    // A closing popup normally lets the bars return. After HidenNav they have to wait for ShowNav
    // instead.
    UIPopup* popup = OpenPopup("keys-info");
    play.Advance(1s);
    popup->HidePopup();
    play.Advance(2s);
    EXPECT_TRUE(isHidden()) << "closing a popup should not bring the bars back";
    MapController::Instance()->ShowNav();
    play.Advance(2s);
    EXPECT_NEAR(play.Find("top-bar")->position.y, shownY, 1);
}

TEST_F(MapBars, StayAtTheEdgesWhenTheWindowIsResized) {
    OpenQuietMap(12);
    const float previousX = play.Find("button-quick-play")->position.x;
    TheDevice().canvasSize = {1560, 720};
    play.Advance(0.2s);
    // Positions count from the middle of the canvas. Of the 280 units it has gained, half lie on
    // the right, so a button at that edge moves by 140.
    EXPECT_FLOAT_EQ(play.Find("button-quick-play")->position.x, previousX + (1560 - 1280) / 2);
}

TEST_F(MapBars, StayHiddenBetweenAutomaticScreens) {
    // The map opens these two screens by itself, then "level-start". Without them, OpenQuietMap() would prevent
    // "level-start", too.
    allowedDueScreens = {"achievement-notice", "daily-bonus"};
    AddScoreAchiment(9, 130);  // 130 donuts, enough for an achievement
    // Going back 25 hours reaches an earlier date at any time of day, so the gift is due.
    const DateTime yesterday = play.now + -25 * 60 * 60;
    Storage().SetString("TimeLogin", yesterday.ToString());  // when the last daily gift was taken
    OpenQuietMap(25);
    ASSERT_EQ(TopPopupName(), "achievement-notice");
    play.Advance(1s);
    const float hiddenY = play.Find("top-bar")->position.y;
    for (const char* next : {"daily-bonus", "level-start"}) {
        TopPopup()->HidePopup();
        // Looks at the bar every 0.1 seconds, for at most 2 seconds. A check after the next screen
        // has opened would miss a bar that slid in and out again in between.
        for (int check = 0; check < 20 && TopPopupName() != next; ++check) {
            play.Advance(0.1s);
            ASSERT_FLOAT_EQ(play.Find("top-bar")->position.y, hiddenY) << "before " << next;
        }
        ASSERT_EQ(TopPopupName(), next);
        play.Advance(1s);
    }
    TopPopup()->HidePopup();
    play.Advance(1.5s);
    // Down is a smaller y, so the bar has to end at least 50 units below its hidden place.
    EXPECT_LT(play.Find("top-bar")->position.y, hiddenY - 50)
        << "the bars should return after the last screen";
}
