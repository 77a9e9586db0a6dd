// The cupcake truck on the map.
#include <gtest/gtest.h>

#include <algorithm>
#include <string>
#include <utility>

#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Text.h"
#include "state/Cupcakes.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/UserDataSyncTask.h"
#include "support/Playthrough.h"
#include "support/SaveScreenshot.h"
#include "support/SkipMapTutorials.h"
#include "worldmap/ManageLevel.h"

namespace {
// Tests the cupcake truck on the map: the wait between batches, collecting into a limited box,
// skipping the wait for gems, and upgrading the truck. The tests store the time of the last batch
// and set the gems first, then let the fixture open the map and the truck's popup, since both show
// what was stored. No stored time means that a batch is ready, while a stored one starts a wait of
// 7200 seconds. Several tests tap one fixed position again and again, because different buttons
// appear there in turn.
constexpr const char *CountKey = "cupcake_number", *LastBatchKey = "last_cupcake_receive_time";

class CupcakesTest : public testing::Test {
  protected:
    // Prepares the storage before a scene opens, so that no tutorial or daily gift covers the
    // truck.
    CupcakesTest() {
        Storage().SetInt("Levels1", 25);  // the current level, beyond the one that unlocks the truck
        SkipMapTutorials();
        play.MarkDailyGiftTaken();
        GameSetting.FromTitleOrResort() = true;
    }

    // Opens the map with the given box and truck level, then the truck's popup. Anything else the
    // popup depends on, such as gems or the last batch, must be set before the call. About 4.5
    // simulated seconds pass, which tests near a time limit have to allow for.
    void OpenTruck(int ownedCupcakes, int truckLevel = 1) {
        Storage().SetInt(CountKey, ownedCupcakes);
        GameSetting.CurrentUpgradeCupcake = truckLevel;
        TheStage().Open("Map1");
        play.Advance(2s);
        ManageLevel::Instance()->Scrollmap1(/*level=*/1);
        play.Advance(1s);
        SaveScreenshot("map");
        EXPECT_EQ(play.Find<Text>("cupcakes-held")->PlainText(), std::to_string(ownedCupcakes) + "/25");
        const char* sign = "cupcakes-there";  // above the truck while a batch is ready
        // The sign is there only while a batch is ready, so during a wait the truck itself is
        // tapped.
        play.Tap(play.IsShown(sign) ? sign : "cupcake-truck");
        play.Advance(1.5s);
    }
    std::string TextOf(const std::string& path) { return play.Find<Text>("cupcakes/" + path)->PlainText(); }

    Playthrough play{{}};
};
}  // namespace

TEST_F(CupcakesTest, TheTruckShowsHowLongToWait) {
    struct Case {
        const char* lastBatch;
        int secondsToWait;
    };
    // Fixes the clock at noon. A batch at 11:00:30 is followed by the next at 13:00:30, which
    // leaves 3630 seconds.
    play.now = DateTime::Of(2026, 6, 1, 12);
    // After a damaged time or one in the future, the player waits for the full two hours.
    for (auto [lastBatch, secondsToWait] :
         {Case{"", 0}, Case{"2026-06-01 11:00:30", 3630}, Case{"2026-06-01 10:00:01", 1},
          Case{"2026-06-01 10:00:00", 0}, Case{"yesterday", 7200}, Case{"2031-01-01 00:00:00", 7200}}) {
        // Removes the time of the previous case, so the first row really tests a missing key.
        Storage().DeleteKey(LastBatchKey);
        if (*lastBatch) Storage().SetString(LastBatchKey, lastBatch);
        EXPECT_EQ(Cupcakes::SecondsUntilNextBatch(), secondsToWait) << lastBatch;
    }

    // An hour of the two has passed, so the map must show one more hour.
    Storage().SetString(LastBatchKey, (play.now + -3600).ToString());
    TheStage().Open("Map1");
    play.Advance(0.1s);
    EXPECT_EQ(play.Find<Text>("cupcake-wait")->PlainText(), "01:00:00");
    // Jumps two seconds past the end of the wait. The map has to notice this while it is open, and
    // also delete the stored time.
    play.now = play.now + 3602;
    play.Advance(1s);
    EXPECT_FALSE(play.IsShown("cupcake-wait"));
    EXPECT_TRUE(play.IsShown("cupcakes-there"));
    EXPECT_FALSE(Storage().HasKey(LastBatchKey));
}

TEST_F(CupcakesTest, QuickTapsCollectOneBatchAndBuyNothing) {
    GameConstan.SetGem(50);
    OpenTruck(4, Cupcakes::MaxTruckLevel);  // at this level, the truck brings 8 cupcakes
    // When the cupcakes have been collected, a button that costs gems appears at this position.
    const Vec2 button = play.Find("button-collect")->CanvasPosition() + Vec2{80, 0};
    SaveScreenshot("ready");
    EXPECT_EQ(TextOf("stock-count"), "4/25");
    EXPECT_TRUE(play.IsShown("tray-cupcake-4") && !play.IsShown("tray-cupcake-5"));
    // Five taps within a quarter of a second must bring one batch: 4 + 8 = 12.
    for (int tap = 0; tap < 5; ++tap) {
        play.Tap(button);
        play.Advance(0.05s);
    }
    EXPECT_EQ(Cupcakes::Count(), 12) << "the player should own the cupcakes before they land";
    play.Advance(0.7s);
    SaveScreenshot("flying");
    // During the flight neither button is there, so a tap meant for the first cannot hit the
    // second.
    EXPECT_FALSE(play.IsShown("cupcakes/button-collect") || play.IsShown("cupcakes/button-buy"));
    // Two more seconds of tapping, which last into the time when the paid button could appear.
    for (int tap = 0; tap < 10; ++tap) {
        play.Tap(button);
        play.Advance(0.2s);
    }
    EXPECT_EQ(GameConstan.GetGem(), 50) << "repeated taps should not reach the button that costs gems";
    play.Advance(2s);
    SaveScreenshot("waiting");
    EXPECT_EQ(TextOf("stock-count"), "12/25");
    EXPECT_FALSE(play.IsShown("cupcakes/button-collect"));
    EXPECT_EQ(Cupcakes::Count(), 12);
}

TEST_F(CupcakesTest, ThePlayerIsAskedBeforeCupcakesAreWasted) {
    // 20 owned and 8 brought would make 28, but the box holds 25, so only 5 fit.
    OpenTruck(20, Cupcakes::MaxTruckLevel);
    play.Tap("button-collect");
    play.Advance(1s);
    SaveScreenshot("room");
    EXPECT_EQ(play.Find<Text>("cupcakes-room-text")->PlainText(),
              "Only 5 of them will fit into the box. Take them anyway?");
    play.Tap("cupcakes-room-no");
    play.Advance(1s);
    // Refusing must change nothing: the batch stays ready and can be collected right afterwards.
    EXPECT_EQ(Cupcakes::Count(), 20);
    EXPECT_EQ(Cupcakes::SecondsUntilNextBatch(), 0);
    play.Tap("button-collect");
    play.Advance(1s);
    play.Tap("cupcakes-room-yes");
    play.Advance(3s);
    EXPECT_EQ(Cupcakes::Count(), 25);
    // Taking only a part still uses up the batch, so the full wait begins. The limit leaves room
    // for the seconds that have passed since.
    EXPECT_GT(Cupcakes::SecondsUntilNextBatch(), 7190);
}

TEST_F(CupcakesTest, AFullBoxStartsNoWait) {
    OpenTruck(25);
    play.Tap("button-collect");
    play.Advance(1s);
    SaveScreenshot("full");
    play.Tap("cupcakes-full-ok");
    play.Advance(1s);
    // The batch was not taken, so it must still be ready instead of being lost to a new wait.
    EXPECT_EQ(Cupcakes::SecondsUntilNextBatch(), 0);
}

TEST_F(CupcakesTest, SkippingTheWaitCostsWhatTheButtonShows) {
    const int pricePerHalfHour = GameSetting.priceTimeCupcake;
    ASSERT_GT(pricePerHalfHour, 0);
    // The player pays for one half hour, plus one for each full half hour left, but for at most four.
    for (auto [minutes, halfHours] : {std::pair{120, 4}, {100, 4}, {90, 4}, {89, 3}, {59, 2}, {29, 1}, {10, 1}})
        EXPECT_EQ(Cupcakes::SkipWaitPrice(minutes * 60), halfHours * pricePerHalfHour) << minutes;

    GameConstan.SetGem(4 * pricePerHalfHour);
    // The spare 30 seconds matter: opening the truck takes a few, and below 3600 seconds the price
    // would drop from 3 half hours to 2.
    Storage().SetString(LastBatchKey, (play.now + -3570).ToString());  // leaves 3630 of 7200 seconds to wait
    OpenTruck(0);
    const int shownPrice = std::stoi(TextOf("button-buy-price"));
    EXPECT_EQ(shownPrice, 3 * pricePerHalfHour);
    const Vec2 button = play.Find("button-buy")->CanvasPosition();
    // The first tap pays and the second collects. The third must not pay again, although one more
    // half hour would be affordable.
    for (int tap = 0; tap < 3; ++tap) play.Tap(button);
    play.Advance(0.5s);
    EXPECT_EQ(GameConstan.GetGem(), 4 * pricePerHalfHour - shownPrice);
    EXPECT_EQ(Cupcakes::Count(), GameSetting.IndextCup[1])  // the batch of truck level 1
        << "the second tap should collect the cupcakes";
}

TEST_F(CupcakesTest, AFullBoxSellsNoNewBatch) {
    GameConstan.SetGem(50);
    // A batch taken just now starts a wait, so the popup offers the paid button instead of the
    // free one.
    Storage().SetString(LastBatchKey, play.now.ToString());
    OpenTruck(Cupcakes::MaxCount);
    play.Tap("button-buy");
    play.Advance(1s);
    EXPECT_EQ(GameConstan.GetGem(), 50);
    EXPECT_TRUE(play.IsShown("cupcakes-full-ok")) << "the game should say why";
}

TEST_F(CupcakesTest, OtherDevicesLearnOnceThatTheWaitIsOver) {
    Storage().SetString(LastBatchKey, play.now.ToString());
    // The second call finds the wait already over and must not list the key again.
    for (int call = 0; call < 2; ++call) Cupcakes::SkipWait();
    EXPECT_EQ(std::ranges::count(UserDataSyncTask.KeyNeedDelSync, LastBatchKey), 1);
}

TEST_F(CupcakesTest, TheTruckCanBeUpgradedToItsLastLevel) {
    GameConstan.SetGem(500);
    // Starts at level 4, two below the last, so the loop buys exactly the levels 5 and 6.
    OpenTruck(0, Cupcakes::MaxTruckLevel - 2);
    SaveScreenshot("upgrade");
    play.Tap("button-collect");
    play.Advance(0.5s);  // the cupcakes are still flying
    for (int truckLevel : {5, 6}) {
        int gems = GameConstan.GetGem();
        // Looked up again for each level, in case the button has moved after the last upgrade.
        const Vec2 button = play.Find("button-upgrade")->CanvasPosition();
        for (int tap = 0; tap < 10; ++tap) {
            play.Tap(button);
            play.Advance(0.3s);
        }
        play.Advance(0.5s);
        // The price is listed under the level being bought, not under the one the truck has.
        EXPECT_EQ(GameConstan.GetGem(), gems - GameSetting.PriceCup[truckLevel])
            << "repeated taps should buy only one upgrade";
        // Reads the storage instead of the setting, to show that the new level was saved.
        EXPECT_EQ(Storage().GetInt("CurrentUpgradeCupcake"), truckLevel);
    }
    SaveScreenshot("last");
    // At the last level there is nothing more to buy, so the button must be gone.
    EXPECT_FALSE(play.IsShown("button-upgrade"));
    EXPECT_EQ(TextOf("text-CollectCupCake"),
              "Collect " + std::to_string(GameSetting.IndextCup[Cupcakes::MaxTruckLevel]));
}
