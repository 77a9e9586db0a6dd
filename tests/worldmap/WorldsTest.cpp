// Mostly the end of a world and the way to the next one. A player who has all keys of a world gets a reward and then
// a letter from the guests. In the last world, a farewell party takes the place of the letter.
//
// The packs of later worlds are downloaded from build/webhost. In tests that call Packs::UseBuildOutput(), all packs
// are already installed.
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "app/DownloadHandle.h"
#include "app/Packs.h"
#include "app/PendingRewards.h"
#include "meta/Achievement.h"
#include "platform/base/Files.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/net/HttpClient.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Text.h"
#include "popups/UIDownload.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/ImmortalHeart.h"
#include "state/LevelProgress.h"
#include "state/Restaurants.h"
#include "support/Equip.h"
#include "support/KitchenBot.h"
#include "support/OnTheMap.h"
#include "support/RestaurantNumbers.h"
#include "support/SaveScreenshot.h"
#include "worldmap/DragSelectLevel.h"
#include "worldmap/ManageLevel.h"
#include "worldmap/MapLand.h"
#include "worldmap/RestaurantPlace.h"
#include "worldmap/UIMapHandle.h"
#include "worldmap/screens/DeletePrefs.h"

namespace {
constexpr const char* SecondWorldPack = "map3";  // historical name; the scene "Map3" is the third world

// Starts each test with packs that have to be downloaded and with the daily gift and the tutorials
// out of the way, so that their popups don't get between the steps of a test. Tests that aren't
// about downloads switch to the build output first, before they open a map.
class WorldsTest : public OnTheMap {
  protected:
    WorldsTest() {
        Packs::UseDownloaded();
        play.MarkDailyGiftTaken();
        // These tutorials count as completed.
        for (const char* tutorial : {"TutorialMap", "UnlockNofire", "UnlockTimer", "UnlockPrice",
                                     "TutorialMap7", "TutorialCupcakeMap", "TusDecorate"})
            Storage().SetString(tutorial, "Ok");
    }
    // The network switch and the source of the packs are shared by all tests. They are reset here
    // rather than at the end of a test, because a failed ASSERT leaves the test early, possibly
    // while it is offline. Removing the folder keeps one test's downloads from the next.
    ~WorldsTest() override {
        Http().offline = false;
        Packs::UseBuildOutput();
        std::filesystem::remove_all(TheDevice().DownloadFolder());
    }
    // Being visible is not enough: the topmost popup must also have finished opening and not be
    // closing. Without a popup the result is false even if the path is visible on the map, so use
    // play.IsShown() for things on the map. Tests that expect false here go through the whole 20
    // s.
    bool WaitFor(const std::string& path) {
        return play.AdvanceUntil(
            [&] {
                UIPopup* popup = TopPopup();
                return popup && popup->HasOpened() && !popup->IsClosing() && play.IsShown(path);
            },
            20s);
    }
    // A failed ASSERT leaves only this helper, not the test that called it, so the first failure
    // reported is the one to look at.
    void TapWhenShown(const std::string& path) {
        ASSERT_TRUE(WaitFor(path)) << path << " should appear; the open popup is \"" << TopPopupName() << '"';
        play.Advance(2s);  // gift boxes open first
        play.Tap(path);
    }
    // Waits until the queue has stopped, which doesn't tell whether the packs were installed.
    void DownloadPacks(const std::vector<std::string>& packs) {
        DownloadHandle::Instance()->Enqueue(packs, "test");
        ASSERT_TRUE(play.AdvanceUntil([] { return !DownloadHandle::Instance()->IsRunning(); }, 5s));
    }
    // Opens the map of world 2 and taps Play in level 5, which is in the seafood kitchen.
    void PlaySeafoodLevel() {
        // The pack of the second world must be downloaded before this is called, since mounting it
        // is asserted below. The pack of the kitchen may be absent or outdated: what happens after
        // the tap on Play is what the callers test.
        JumpToLevel(2, 5);
        Storage().SetInt("UnlockRes4", 1);  // opens the seafood kitchen
        // The scene "Map2" comes from this pack, so it must be mounted before the scene is opened.
        ASSERT_TRUE(Packs::Mount(SecondWorldPack));
        TheStage().Open("Map2");
        play.Advance(2s);
        ManageLevel::Instance()->OpenLevelScreen(5);
        TapWhenShown("level-start/button-play");
    }
    // The player hasn't had the reward for the keys yet.
    void WinAllKeys(int world) {
        // Jumping to the last level leaves that level itself to be won, so its star and its key
        // are added below. For world 1, which has 70 levels, the star is stored as
        // "RankLevel_1_70".
        JumpToLevel(world, FindWorld(world)->levelCount);
        std::string lastLevel = std::to_string(world) + "_" + std::to_string(FindWorld(world)->levelCount);
        Storage().SetInt("RankLevel_" + lastLevel, 1);
        // The entry for the following world must be absent, so that a test can see the game unlock
        // it. WinAllKeys(1) removes "UnlockWorld2", for example.
        Storage().DeleteKey("UnlockWorld" + std::to_string(world + 1));
        LevelProgress::AwardKey(world, FindWorld(world)->levelCount);
    }
};
}  // namespace

TEST_F(WorldsTest, AllKeysOfAWorldUnlockTheNext) {
    WinAllKeys(1);
    constexpr int InitialBoosters = 3;  // what a new player has of each booster
    // These are read before the map opens, because the reward is added to what the player already
    // has. Both reads of the booster use the same default, so a missing entry counts as 3 and the
    // reward must make it 4.
    const int coins = GameConstan.GetCoin(), gems = GameConstan.GetGem(),
              boosters = Storage().GetInt("BossterNofire", InitialBoosters);
    TheStage().Open("Map1");
    TapWhenShown("button-next-world");
    TapWhenShown("button-collect");
    TapWhenShown("button-enter");
    EXPECT_EQ(GameConstan.GetCoin(), coins + GameSetting.World_RewardCoin);
    EXPECT_EQ(GameConstan.GetGem(), gems + GameSetting.World_RewardGem);
    EXPECT_EQ(Storage().GetInt("BossterNofire", InitialBoosters), boosters + 1);
    EXPECT_TRUE(CheckImmortalHeart());

    ASSERT_TRUE(WaitFor("world-2/button/words")) << "the player should see the new world unlock";
    // The pack of world 2 is not installed yet, so its button offers a download instead of leading
    // straight to the map.
    EXPECT_EQ(play.Find<Text>("world-2/button/words")->PlainText(), Translate("Download"));
    EXPECT_EQ(play.Find<Image>("world-1/button")->picture.Name(), "screens/parts/button-blue")
        << "only the button of the new world should be green";
    EXPECT_EQ(Storage().GetString("UnlockWorld2"), "ok");
    EXPECT_FALSE(play.IsShown("world-3/button/words"));
    // Without a connection, the tap should lead to a message and start nothing. After the message
    // is closed, the same button must work.
    Http().offline = true;
    play.Tap("world-2/button");
    EXPECT_EQ(TopPopup()->node().name, "no-internet");
    Http().offline = false;
    play.Advance(1s);
    play.Tap("no-internet/button-close");
    play.Advance(1s);
    play.Tap("world-2/button");
    // One tap covers the download, the installation and the change of scene, so the wait is long.
    ASSERT_TRUE(play.AdvanceUntil([] { return TheStage().SceneName() == "Map2"; }, 20s));
    EXPECT_TRUE(Packs::IsInstalled(SecondWorldPack) && Packs::IsInstalled("seafood"))
        << "the second world and its first restaurant should be installed";

    TapWhenShown("button-claim");  // opens the first restaurant of the new world
    ASSERT_TRUE(WaitFor("level-start/button-play"));
    // Full size means that the levels have finished appearing. Level 11 stands for the others.
    EXPECT_EQ(play.Find("levels/level-11")->scale, (Vec2{1, 1}))
        << "the player should see all levels appear first";
    EXPECT_EQ(GameSetting.IDRestaurant, SeafoodKitchen);
    play.Tap("level-start/button-play");
    ASSERT_TRUE(play.AdvanceUntil([] { return TheStage().SceneName() == "Seafood"; }, 20s));
    EXPECT_EQ(Storage().GetInt("WorldMap"), 2);

    Equip(SeafoodKitchen, 1, 1);  // for the first star of level 1
    // The bot really plays the level, so winning it takes the same path through the game as for a
    // player. The limit of 300 s ends the wait if it can't win.
    ASSERT_TRUE(KitchenBot(play).PlayUntil([] { return GameSetting.isGamewin; }, 300s));
    TapWhenShown("button-continue");
    ASSERT_TRUE(play.AdvanceUntil([] { return TheStage().SceneName() == "Map2"; }, 20s));
    ASSERT_TRUE(WaitFor("level-start/button-play"));
    // Level 1 is won, so the map should have opened level 2 by itself.
    EXPECT_EQ(GameSetting.Num_Levels, 2);

    Http().offline = true;                    // all that is needed has been downloaded
    Storage().SetInt("FirstInteraction", 1);  // the player has accepted the privacy policy
    // Opening this scene acts as a restart. The saved "WorldMap" is 2, so the player should come
    // back to the second map, without a network and without another download.
    TheStage().Open("Loading");
    ASSERT_TRUE(play.AdvanceUntil([] { return TheStage().SceneName() == "Map2"; }, 25s));
    play.Advance(3s);
    // After a start, no level opens by itself, unlike after a win. The player gets to level 2
    // through the quick play button.
    EXPECT_EQ(TopPopupName(), "");
    play.Tap("button-quick-play");
    ASSERT_TRUE(WaitFor("level-start/button-play"));
    EXPECT_EQ(GameSetting.Num_Levels, 2);
}

TEST_F(WorldsTest, TheNextWorldUnlocksAfterAnInterruptedLetter) {
    WinAllKeys(1);
    Storage().SetString("RewardWorld1", "done");  // as if the game had been closed during the letter
    TheStage().Open("Map1");
    // The reward counts as received, but "UnlockWorld2" is still absent after WinAllKeys(). The
    // map must make up for this by itself, without showing the reward again.
    EXPECT_TRUE(WaitFor("world-2/button/words"));
    // World 1 has 70 levels, so the node numbered 71 is the gate at its end.
    const Node& gate = *play.Find("levels/level-71");
    EXPECT_TRUE(std::ranges::any_of(
        gate.GetAll<Image>(), [](auto* image) { return image->picture.Name() == "map1/parts/node-end-open"; }));
}

TEST_F(WorldsTest, TheWalletDoesNotCountUpWhenChangingWorlds) {
    Packs::UseBuildOutput();
    JumpToLevel(2, 5);
    Storage().SetInt("UnlockRes4", 1);  // opens the seafood kitchen
    GameConstan.SetCoin(5000);
    // JumpToLevel() has put the player in world 2. The test has to start on the first map, so that
    // there is a change of worlds to watch.
    GameSetting.IDWorldMap = 1;
    GameSetting.FromTitleOrResort() = true;
    TheStage().Open("Map1");
    play.Advance(2s);
    // Closing one popup may let the next one open, so this goes on until none is left.
    while (TopPopup()) {
        TopPopup()->HidePopup();
        play.Advance(1s);
    }
    UIMapHandle::Instance()->LoadingMap(2);
    ASSERT_TRUE(play.AdvanceUntil([] { return TheStage().SceneName() == "Map2"; }, 20s));
    // This short wait is the point of the test: a wallet that counted up would still show less
    // than 5000 now. A longer wait would hide that.
    play.Advance(0.1s);
    EXPECT_EQ(play.Find<Text>("coins")->PlainText(), "5000");
}

TEST_F(WorldsTest, TheRewardIsGrantedOnceEvenIfTheGameStops) {
    WinAllKeys(1);
    const int coins = GameConstan.GetCoin();
    TheStage().Open("Map1");
    TapWhenShown("button-next-world");
    // The first button only leads on to the reward. The coins must not change before the player
    // collects them.
    EXPECT_EQ(GameConstan.GetCoin(), coins);
    // Closing the scene here stands for a game that stops after the reward was announced but
    // before it was collected.
    TheStage().Close();
    // The first call must pay out what is pending, and the second must find nothing left. If both
    // paid, the coins would grow by twice World_RewardCoin.
    for (int restart = 0; restart < 2; ++restart) PendingRewards::GrantAll();  // as every start does
    EXPECT_EQ(GameConstan.GetCoin(), coins + GameSetting.World_RewardCoin);
    TheStage().Open("Map1");
    EXPECT_FALSE(WaitFor("button-next-world"));
}

TEST_F(WorldsTest, ARewardFromAnotherDeviceIsNotGrantedAgain) {
    WinAllKeys(1);
    TheStage().Open("Map1");
    ASSERT_TRUE(WaitFor("button-next-world"));
    play.Advance(1s);
    // Read once the popup is open, so that a later difference can only come from the taps below.
    const int coins = GameConstan.GetCoin();
    Storage().SetString("RewardWorld1", "done");  // synced from another device while the popup is open
    play.Tap("button-next-world");
    play.Tap(Vec2{0, -270});  // an impatient second tap
    // The letter must still come, although there is nothing to pay out.
    ASSERT_TRUE(WaitFor("button-enter"));
    EXPECT_EQ(GameConstan.GetCoin(), coins);
}

TEST_F(WorldsTest, AMissingRestaurantIsDownloadedForItsLevel) {
    // The map is installed but the kitchen is not, so tapping Play leads to the download popup
    // instead of the level.
    DownloadPacks({SecondWorldPack});
    PlaySeafoodLevel();
    TapWhenShown("download/button-1");  // starts the download
    play.Tap(Vec2{0, -190});            // a second tap should not close the popup
    // The kitchen should open by itself after the download, still with level 5, without a second
    // tap on Play.
    ASSERT_TRUE(play.AdvanceUntil([] { return TheStage().SceneName() == "Seafood"; }, 20s));
    EXPECT_TRUE(Packs::IsInstalled("seafood"));
    EXPECT_EQ(GameSetting.Num_Levels, 5);
}

// For example at home, for a player who will have no network when the restaurant opens.
TEST_F(WorldsTest, ALockedRestaurantCanAlreadyBeDownloaded) {
    DownloadPacks({SecondWorldPack, "seafood"});
    JumpToLevel(2, 5);
    Storage().SetInt("UnlockRes4", 1);  // opens the seafood kitchen
    ASSERT_TRUE(Packs::Mount(SecondWorldPack));
    GameSetting.FromTitleOrResort() = true;  // no level opens by itself
    TheStage().Open("Map2");
    play.Advance(2s);
    ManageLevel::Instance()->ScrollToRestaurant(CakeKitchen);
    play.Advance(1s);
    SaveScreenshot("locked-restaurant-to-download");
    const auto places = TheStage().Root().GetAllActive<RestaurantPlace>();
    // Looks the place up by the number of its restaurant, since the map has several places.
    Node& place = (*std::ranges::find(places, CakeKitchen, &RestaurantPlace::restaurant))->node();
    // The two parts are tapped separately and must react differently: the building explains how to
    // unlock the restaurant, and the plate offers the download.
    const Node &building = *place.Find("building"), &plate = *place.Find("plate");

    // The centre is in the building's own coordinates, so it has to be converted to canvas
    // coordinates before it can be tapped.
    play.Tap(building.ToCanvas() * building.Bounds().Centre());
    ASSERT_TRUE(WaitFor("locked-restaurant/from-level"))
        << "the building should tell how to open the restaurant";
    TopPopup()->HidePopup();
    play.Advance(1s);
    play.Tap(plate.CanvasPosition());
    ASSERT_TRUE(WaitFor("download/button-1"));
    play.Tap("download/button-1");
    ASSERT_TRUE(play.AdvanceUntil([] { return Packs::IsInstalled("cake"); }, 10s));
    // This moment is chosen for the screenshot, while the parcel is still on the screen. The
    // checks follow 2 s later, when it should be over.
    play.Advance(1.8s);
    SaveScreenshot("locked-restaurant-parcel");
    play.Advance(2s);
    EXPECT_EQ(TopPopupName(), "");
    // With the pack installed, the plate has nothing left to offer and must be gone, although the
    // restaurant is still locked.
    EXPECT_FALSE(plate.IsActive());
}

TEST_F(WorldsTest, AnUnusableRestaurantIsDownloadedAgain) {
    DownloadPacks({SecondWorldPack, "seafood"});
    // Makes the scene of the kitchen point to something that doesn't exist. The pack then counts
    // as installed but can't be opened, as if its content were broken.
    TheStage().AddScene(FindRestaurant(SeafoodKitchen)->scene, "Missing");
    PlaySeafoodLevel();
    EXPECT_TRUE(play.AdvanceUntil([] { return !Packs::IsInstalled("seafood"); }, 10s))
        << "the unusable pack should be uninstalled";
    // Restores the right scene, so that the second try depends only on whether the pack is there.
    TheStage().AddScene(FindRestaurant(SeafoodKitchen)->scene, "Seafood");
    play.Advance(1s);
    EXPECT_FALSE(TakeLoggedErrors().empty()) << "the missing scene should be logged";
    // The player is back at the level screen. Since the pack was removed, Play has to lead to the
    // download popup and not to the broken kitchen.
    TapWhenShown("level-start/button-play");
    EXPECT_TRUE(WaitFor("download/button-1")) << "the download should be offered again";
}

TEST_F(WorldsTest, ADownloadCanBeRetriedOnceThereIsAConnection) {
    DownloadPacks({SecondWorldPack});
    PlaySeafoodLevel();
    // The connection goes away only after the map and the level screen have opened, so the
    // download of the kitchen is the first thing to fail.
    Http().offline = true;
    TapWhenShown("download/button-1");
    ASSERT_TRUE(WaitFor("no-internet/button-1"));
    Http().offline = false;
    play.Advance(1s);
    play.Tap("no-internet/button-1");  // tries again
    // The test doesn't tap Play or the download button again, so the retry alone has to bring the
    // pack.
    EXPECT_TRUE(play.AdvanceUntil([] { return Packs::IsInstalled("seafood"); }, 10s))
        << "the download should start again by itself";
}

// The web host announces a newer version of the restaurant but doesn't have it.
TEST_F(WorldsTest, AnOutdatedRestaurantOpensIfItsUpdateFails) {
    DownloadPacks({SecondWorldPack, "seafood"});
    // "Res7" is the historical name of the seafood kitchen.
    Http().fakeServer = [](const std::string& address, const HttpForm&) {
        return address.ends_with(".zip") ? HttpResponse{404, "", ""}
                                         : HttpResponse{200, "", R"({"bundleres7": "newer"})"};
    };
    GameSetting.versionBundle["Res7"] = "newer";
    for (bool isFirstVisit : {true, false}) {  // the player is asked only once
        // On the second pass nothing is tapped after Play. If the game asked again, the popup
        // would stay open and the kitchen would not appear within 20 s.
        PlaySeafoodLevel();
        if (isFirstVisit) {
            TapWhenShown("download/button-1");
            TapWhenShown("download-failed-no");  // declines to try again
        }
        EXPECT_TRUE(play.AdvanceUntil([] { return TheStage().SceneName() == "Seafood"; }, 20s))
            << TopPopupName();
    }
    // The fake server would otherwise also answer the requests of later tests.
    Http().fakeServer = nullptr;
}

TEST_F(WorldsTest, TheLastWorldEndsWithAFarewell) {
    Packs::UseBuildOutput();
    WinAllKeys(3);
    TheStage().Open("Map3");
    TapWhenShown("button-next-world");
    TapWhenShown("button-collect");
    TapWhenShown("farewell/button-enter");
    ASSERT_TRUE(WaitFor("world-3/stars")) << "the list of worlds should show that stars are left to win";
    // World 3 has 90 levels with up to three stars each, which makes 270.
    EXPECT_EQ(play.Find<Text>("world-3/stars-count")->PlainText(), "1 / 270") << "WinAllKeys() wins one star";
}

TEST_F(WorldsTest, TheGateLeadsToANewWorldUntilTheFirstVisit) {
    Packs::UseBuildOutput();
    WinAllKeys(1);
    Storage().SetString("RewardWorld1", "done");
    Storage().SetString("UnlockWorld2", "ok");
    // The unvisited case must come first, because the entry "Levels2" stays in the storage once it
    // is set.
    for (bool hasVisited : {false, true}) {
        if (hasVisited) Storage().SetInt("Levels2", 1);
        TheStage().Open("Map1");
        play.Advance(3s);
        EXPECT_EQ(play.IsShown("worlds-note"), !hasVisited);
        EXPECT_EQ(play.IsShown("lock-hand"), !hasVisited) << "a hand should point at the gate until then";
        play.Tap("levels/level-71");  // the gate at the end of the world
        // After the first visit, the gate must no longer change the scene at once. The second pass
        // therefore waits the full 5 s to see that the map stays.
        EXPECT_EQ(play.AdvanceUntil([] { return TheStage().SceneName() == "Map2"; }, 5s), !hasVisited);
    }
}

// Extra time, for example, is only offered in levels that are about to be lost, and players can't return to levels with
// three stars.
TEST_F(WorldsTest, AfterAllStarsOnlyTheAwardForDaysIsLeftToEarn) {
    // No stars are stored for the levels in this test: this entry alone marks the player as one
    // who has them all.
    Storage().SetString("ThankedForAllStars", "1");
    Storage().SetInt("ScoreType2", 5000);  // more likes than the award needs
    TheStage().Open("Map1");
    play.Advance(1s);
    // Award 1 is the one for days and must stay unfinished. The others must have reached their
    // third tier, whatever their own scores are.
    for (const Achievement& award : Achievement::All())
        EXPECT_EQ(award.TiersReached() == 3, award.number != 1) << award.number;
    // Completing the award must not replace a score that is already higher than needed.
    EXPECT_EQ(Achievement::Of(2).score, 5000);
}

TEST_F(WorldsTest, AfterAllStarsOfAWorldTheMapLeadsToAnother) {
    Packs::UseBuildOutput();
    // The player has already got to level 6 of world 2, so there is another world where something
    // is left to win.
    JumpToLevel(2, 6);
    for (int level = 1; level <= 70; ++level) Storage().SetInt("RankLevel_1_" + std::to_string(level), 3);
    GameSetting.IDWorldMap = 1;
    TheStage().Open("Map1");
    play.Advance(3s);
    EXPECT_FALSE(play.IsShown("button-quick-play"));
    EXPECT_TRUE(play.IsShown("lock-hand")) << "a hand should point at the gate to the other worlds";
    // Level 70 is the last one of the world, so its screen can't offer a next level.
    ManageLevel::Instance()->OpenLevelScreen(70);
    ASSERT_TRUE(WaitFor("level-start/button-find"));
    EXPECT_EQ(play.Find<Text>("level-start/text-next")->PlainText(), "OK")
        << "there should be no next level to go to";
    play.Tap("level-start/button-find");
    play.Advance(1s);
    // Here the gate opens the list of worlds, because the player has been to world 2 before. On a
    // first visit it would go straight to the new map.
    play.Tap("levels/level-71");
    ASSERT_TRUE(WaitFor("world-2/card"));
    play.Tap("world-2/card");  // the card does the same as its button
    EXPECT_TRUE(play.AdvanceUntil([] { return TheStage().SceneName() == "Map2"; }, 20s));
}

TEST_F(WorldsTest, TheLetterWaitsUntilTheShopIsClosed) {
    Packs::UseBuildOutput();
    WinAllKeys(1);
    TheStage().Open("Map1");
    TapWhenShown("button-next-world");
    TapWhenShown("button-collect");
    UIMapHandle::Instance()->OnShowShop();  // while the coins fly
    // This is meant to be long enough for the letter to come up, so that a letter that didn't wait
    // would cover the shop.
    play.Advance(6s);
    EXPECT_EQ(TopPopupName(), "shop");
    TopPopup()->HidePopup();
    EXPECT_TRUE(WaitFor("letter/button-enter"));
}

TEST_F(WorldsTest, TheVeryLastStarIsCelebrated) {
    Packs::UseBuildOutput();
    JumpToLevel(3, 90);
    // The stars of all worlds are set, since a single level with fewer than three would leave
    // something to win. The total of 750 is three stars for each of 250 levels.
    for (const World& world : Worlds)
        for (int level = 1; level <= world.levelCount; ++level)
            Storage().SetInt("RankLevel_" + std::to_string(world.id) + "_" + std::to_string(level), 3);
    for (bool isFirstVisit : {true, false}) {
        TheStage().Open("Map1");
        // The farewell should come once. On the second pass, the wait runs for the full 20 s and
        // has to end without it.
        ASSERT_EQ(WaitFor("farewell/button-enter"), isFirstVisit) << TopPopupName();
        if (!isFirstVisit) break;
        EXPECT_EQ(play.Find<Text>("farewell/stars")->PlainText(), "750 / 750");
        TapWhenShown("farewell/button-enter");
        play.Advance(3s);
        EXPECT_FALSE(play.Find("worlds")) << "the list of worlds should not open: no stars are left to win";
    }
}

TEST_F(WorldsTest, AnUnreadLetterOpensAtTheNextStart) {
    Packs::UseBuildOutput();
    for (auto [world, letter] : {std::pair{1, "letter"}, {3, "farewell"}}) {
        const std::string mapScene = "Map" + std::to_string(world);
        WinAllKeys(world);
        TheStage().Open(mapScene);
        TapWhenShown("button-next-world");
        ASSERT_TRUE(WaitFor("button-collect"));
        // The first pass stops at the reward and the second with the letter open. The letter must
        // come back both times, because the player has not yet left it with its button.
        for (const char* stopped : {"before the letter", "while the letter was open"}) {
            TheStage().Close();
            TheStage().Open(mapScene);
            ASSERT_TRUE(play.AdvanceUntil([&] { return TopPopupName() == letter; }, 10s)) << stopped;
        }
        play.Advance(0.5s);
        play.Tap(play.Find("tab-shop")->CanvasPosition());  // meant for the map, so it must not close the letter
        TapWhenShown(std::string(letter) + "/button-enter");
        EXPECT_TRUE(WaitFor("worlds/popup")) << "the letter should lead to the list of worlds";
        // Now the letter has been read, so opening the map again must not bring it back.
        TheStage().Open(mapScene);
        play.Advance(5s);
        EXPECT_FALSE(play.Find(letter));
    }
}

TEST_F(WorldsTest, SigningUpForNewsEarnsGems) {
    OpenMapAtLevel(5);
    play.Advance(2s);
    OpenPopup("coming-soon");
    ASSERT_TRUE(WaitFor("button-send"));
    // The address is checked before the consent: the first attempt marks the address, and the
    // second, with a valid one, marks the consent.
    play.Tap("button-send");
    EXPECT_TRUE(play.IsShown("mark-cross")) << "an empty address should be rejected";
    play.Tap("mail");
    play.Type(" mia.may-lee@t-mail.example.com");  // a space before the address is allowed
    play.Tap("button-send");
    EXPECT_TRUE(play.IsShown("consent-cross")) << "the player should have to agree first";
    play.Tap("consent");
    // Read just before the attempt that should succeed, so the difference is the reward alone.
    const int gems = GameConstan.GetGem();
    play.Tap("button-send");
    TapWhenShown("button-collect");
    play.Advance(4s);
    EXPECT_EQ(GameConstan.GetGem(), gems + 5);
    EXPECT_TRUE(Storage().HasKey("isSubscriber")) << "the offer should not come again";
}

TEST_F(WorldsTest, FireworksCelebrateTheFirstWinOfTheLastLevels) {
    Packs::UseBuildOutput();
    // The first star means that the level was won for the first time. The second star is an
    // improvement of a level won before, which should not be celebrated like that.
    for (int star : {1, 2}) {  // the player has just won this star in level 85 of 90
        JumpToLevel(3, 86);
        Storage().SetInt("RankLevel_3_85", star);
        // The map has to believe that the player comes straight from winning level 85, so the
        // current level, the last one played and the result are set as after a win.
        GameSetting.Num_Levels = GameSetting.LastPlayedLevel() = 85;
        GameSetting.RankLevel = star;
        TheStage().Open("Map3");
        size_t mostRockets = 0;  // at the same time
        // Rockets come and go, so a single look could miss them. The loop looks 20 times in steps
        // of 0.1 s, thus for 2 s, and keeps the highest number.
        for (int step = 0; step < 20; ++step) {
            play.Advance(0.1s);
            mostRockets = std::max(mostRockets, play.Find("fireworks")->Children().size());
        }
        EXPECT_EQ(mostRockets >= 3, star == 1) << mostRockets << " rockets after star " << star;
    }
}

// These screens may open before any pack is installed.
TEST_F(WorldsTest, ScreensAboutWorldsNeedNoPicturesFromPacks) {
    std::set<std::string> packPictures;
    // The names come from the page lists of the built packs, so the packs must have been built
    // before this test runs.
    for (auto& file :
         std::filesystem::recursive_directory_iterator(TheDevice().AssetFolder().parent_path() / "packs"))
        if (file.path().extension() == ".json")
            for (auto& [name, page] : Json::Parse(*ReadFile(file))["pictures"].Fields())
                packPictures.insert(name);
    // With an empty or nearly empty set, the checks below would pass without testing anything.
    ASSERT_GT(packPictures.size(), 500);
    OpenMapAtLevel(5);
    play.Advance(1s);
    for (const char* screen : {"worlds", "download", "coming-soon", "letter"}) {
        // The download popup has to know what it offers, so it is opened for a world and not by
        // name. The string_view makes this compare the text and not the pointers.
        if (std::string_view(screen) == "download") UIDownload::OpenForWorld(2, "test");
        else OpenPopup(screen);
        play.Advance(0.5s);
        for (Image* image : TopPopup()->node().GetAll<Image>())
            EXPECT_FALSE(packPictures.contains(image->picture.Name()))
                << screen << " uses " << image->picture.Name();
    }
    // The loading screen is not a popup, so it is placed in the scene directly and searched there.
    Node& loading = TheStage().Spawn("loading", TheStage().Root());
    for (Image* image : loading.GetAll<Image>()) EXPECT_FALSE(packPictures.contains(image->picture.Name()));
}

TEST_F(WorldsTest, TheListOfPlacesShowsALevelOnTheMap) {
    OpenMapAtLevel(45);
    play.Advance(2s);
    play.Tap("tab-map");
    ASSERT_TRUE(WaitFor("places/popup"));
    EXPECT_EQ(play.Find<Text>("place-stars")->PlainText(), "4/90")
        << "the list should start at the player's restaurant";
    // Switches to the first restaurant, because level 3 is not among the levels of the restaurant
    // that is shown at first.
    play.Tap("places/tab-1");
    play.Advance(0.5s);
    // The levels in the list are found by their number. The tap should close the list and scroll
    // the map to the level.
    for (auto* level : play.Find("places/content")->GetAll<DragSelectLevel>())
        if (level->idLevel == 3) play.Tap(level->node().CanvasPosition());
    play.Advance(3s);
    EXPECT_EQ(TopPopupName(), "");
    // The x coordinate counts from the middle of the screen, so the limit applies to both sides.
    EXPECT_LT(std::abs(play.Find("levels/level-3")->CanvasPosition().x), 640)
        << "level 3 should be on the screen";
}

TEST_F(WorldsTest, EveryMapHasAllItsLevelsAndRestaurants) {
    Packs::UseBuildOutput();
    for (const World& world : Worlds) {
        SCOPED_TRACE("world " + std::to_string(world.id));
        JumpToLevel(world.id, 1);
        TheStage().Open("Map" + std::to_string(world.id));
        // For world 1, this means 71 positions: 70 levels and the gate.
        EXPECT_EQ(TheStage().Root().GetAll<MapLand>().front()->LevelPositions().size(),
                  static_cast<size_t>(world.levelCount) + 1)
            << "the map should have all levels and the gate at the end";
        // Multisets ignore the order on the map but still reveal a restaurant that was placed
        // twice.
        std::multiset<int> actual, expected;
        for (auto* place : TheStage().Root().GetAllActive<RestaurantPlace>())
            actual.insert(place->restaurant);
        for (const Restaurant& restaurant : Restaurants)
            if (restaurant.world == world.id) expected.insert(restaurant.id);
        EXPECT_EQ(actual, expected);
    }
}
