// The way from the last key of a world into the next world, by taps and with real downloads.
#include "app/DownloadHandle.h"
#include "app/OwedPrizes.h"
#include "app/Packs.h"
#include "platform/base/Files.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/net/HttpClient.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Text.h"
#include "popups/UIDownload.h"
#include "state/GameConstan.h"
#include "state/ImmortalHeart.h"
#include "state/LevelProgress.h"
#include "state/Restaurants.h"
#include "support/Cook.h"
#include "support/Equip.h"
#include "support/OnTheMap.h"
#include "worldmap/DragSelectLevel.h"
#include "worldmap/ManageLevel.h"
#include "worldmap/MapLand.h"
#include "worldmap/RestaurantPlace.h"
#include "worldmap/UIMapHandle.h"
#include "worldmap/screens/DeletePrefs.h"

namespace {
class TheWorlds : public OnTheMap {
  protected:
    TheWorlds() {
        Packs::UseDownloaded();
        Store().SetString("TimeLogin", play.now.Text());
        for (const char* known : {"TutorialMap", "UnlockNofire", "UnlockTimer", "UnlockPrice", "TutorialMap7",
                                  "TutorialCupcakeMap", "TusDecorate"})
            Store().SetString(known, "Ok");
    }
    ~TheWorlds() override {
        Http().offline = false;
        Packs::UseBuilt();
        std::filesystem::remove_all(TheDevice().DownloadFolder());
    }
    bool Sees(const std::string& part) {
        return play.AdvanceUntil(
            [&] {
                UIPopup* popup = TopPopup();
                return popup && popup->HasArrived() && !popup->IsClosing() && play.IsShown(part);
            },
            20s);
    }
    void TapWhenThere(const std::string& part) {
        ASSERT_TRUE(Sees(part)) << part << " does not come, but " << Popup();
        play.Advance(2s);  // gift boxes open first
        play.Tap(part);
    }
    void Fetch(const std::vector<std::string>& packs) {
        DownloadHandle::Instance()->Fetch(packs, "test");
        ASSERT_TRUE(play.AdvanceUntil([] { return !DownloadHandle::Instance()->IsRunning(); }, 5s));
    }
    void Finish(int world) {
        JumpToLevel(world, FindWorld(world)->levels);
        std::string last = std::to_string(world) + "_" + std::to_string(FindWorld(world)->levels);
        Store().SetInt("RankLevel_" + last, 1);
        Store().DeleteKey("UnlockWorld" + std::to_string(world + 1));
        LevelProgress::AwardKey(world, FindWorld(world)->levels);
    }
};
}  // namespace

TEST_F(TheWorlds, AllKeysOfOneOpenTheNext) {
    Finish(1);
    const int coins = GameConstan.GetCoin(), gems = GameConstan.GetGem(),
              helper = Store().GetInt("BossterNofire", 3);
    TheStage().Open("Map1");
    TapWhenThere("button-next-world");
    TapWhenThere("button-collect");
    TapWhenThere("button-enter");
    EXPECT_EQ(GameConstan.GetCoin(), coins + 1000);
    EXPECT_EQ(GameConstan.GetGem(), gems + 20);
    EXPECT_EQ(Store().GetInt("BossterNofire", 3), helper + 1);
    EXPECT_TRUE(CheckImmortalHeart());

    ASSERT_TRUE(Sees("world-2/button/words")) << "its lock opens before the player's eyes";
    EXPECT_EQ(play.Find<Text>("world-2/button/words")->Shown(), "Download");
    EXPECT_EQ(play.Find<Image>("world-1/button")->picture.Name(), "screens/parts/button-blue")
        << "green leads on";
    EXPECT_EQ(Store().GetString("UnlockWorld2"), "ok");
    EXPECT_FALSE(play.IsShown("world-3/button/words"));
    Http().offline = true;
    play.Tap("world-2/button");
    EXPECT_EQ(TopPopup()->node().name, "no-internet");
    Http().offline = false;
    play.Advance(1s);
    play.Tap("no-internet/button-close");
    play.Advance(1s);
    play.Tap("world-2/button");
    ASSERT_TRUE(play.AdvanceUntil([] { return TheStage().SceneName() == "Map2"; }, 20s));
    EXPECT_TRUE(Packs::IsThere("map3") && Packs::IsThere("seafood"));

    TapWhenThere("button-claim");  // the first restaurant of the new world
    ASSERT_TRUE(Sees("level-start/button-play"));
    EXPECT_EQ(GameSetting.IDRestaurant, 4);
    play.Tap("level-start/button-play");
    ASSERT_TRUE(play.AdvanceUntil([] { return TheStage().SceneName() == "Seafood"; }, 20s));
    EXPECT_EQ(Store().GetInt("WorldMap"), 2);

    Equip(4, 1, 1);
    ASSERT_TRUE(Cook(play).PlayUntil([] { return GameSetting.isGamewin; }, 300s));
    TapWhenThere("button-continue");
    ASSERT_TRUE(play.AdvanceUntil([] { return TheStage().SceneName() == "Map2"; }, 20s));
    ASSERT_TRUE(Sees("level-start/button-play"));
    EXPECT_EQ(GameSetting.Num_Levels, 2);

    Http().offline = true;  // from now on nothing needs to be downloaded
    Store().SetInt("FirstInteraction", 1);
    TheStage().Open("Loading");
    ASSERT_TRUE(play.AdvanceUntil([] { return TheStage().SceneName() == "Map2"; }, 25s));
    play.Advance(3s);
    EXPECT_EQ(Popup(), "");
    play.Tap("button-quick-play");
    ASSERT_TRUE(Sees("level-start/button-play"));
    EXPECT_EQ(GameSetting.Num_Levels, 2);
}

TEST_F(TheWorlds, WhoNeverReadTheLetterIsShownTheNextOneAllTheSame) {
    Finish(1);
    Store().SetString("RewardWorld1", "done");  // as if the game had been closed right after that
    TheStage().Open("Map1");
    EXPECT_TRUE(Sees("world-2/button/words"));
    const Node& gate = *play.Find("levels/level-71");
    EXPECT_TRUE(std::ranges::any_of(
        gate.GetAll<Image>(), [](auto* image) { return image->picture.Name() == "map1/parts/node-end-open"; }));
}

TEST_F(TheWorlds, TheWalletStandsStillOnTheWayToAnother) {
    Packs::UseBuilt();
    JumpToLevel(2, 5);
    Store().SetInt("UnlockRes4", 1);
    GameConstan.SetCoin(5000);
    GameSetting.IDWorldMap = 1;
    GameSetting.isPlayGame = true;
    TheStage().Open("Map1");
    play.Advance(2s);
    while (TopPopup()) TopPopup()->HidePopup(), play.Advance(1s);
    UIMapHandle::Instance()->LoadingMap(2);
    ASSERT_TRUE(play.AdvanceUntil([] { return TheStage().SceneName() == "Map2"; }, 20s));
    play.Advance(0.1s);
    EXPECT_EQ(play.Find<Text>("coins")->Shown(), "5000");
}

TEST_F(TheWorlds, ARewardIsPaidOnceEvenIfTheGameStops) {
    Finish(1);
    const int coins = GameConstan.GetCoin();
    TheStage().Open("Map1");
    TapWhenThere("button-next-world");
    EXPECT_EQ(GameConstan.GetCoin(), coins);
    TheStage().Close();
    for (int start = 0; start < 2; ++start) OwedPrizes::PayAll();
    EXPECT_EQ(GameConstan.GetCoin(), coins + 1000);
    TheStage().Open("Map1");
    EXPECT_FALSE(Sees("button-next-world"));
}

TEST_F(TheWorlds, ARewardTakenOnAnotherDeviceIsNotPaidAgain) {
    Finish(1);
    TheStage().Open("Map1");
    ASSERT_TRUE(Sees("button-next-world"));
    play.Advance(1s);
    const int coins = GameConstan.GetCoin();
    Store().SetString("RewardWorld1", "done");
    play.Tap("button-next-world");
    play.Tap(Vec2{0, -270});  // an impatient tap
    ASSERT_TRUE(Sees("button-enter"));
    EXPECT_EQ(GameConstan.GetCoin(), coins);
}

TEST_F(TheWorlds, AKitchenThatIsMissingIsFetchedOnTheWayIntoItsLevel) {
    Fetch({"map3"});
    JumpToLevel(2, 5);
    Store().SetInt("UnlockRes4", 1);
    ASSERT_TRUE(Packs::Open("map3"));
    TheStage().Open("Map2");
    play.Advance(2s);
    ManageLevel::Instance()->OpenLevelScreen(5);
    TapWhenThere("level-start/button-play");
    TapWhenThere("download/button-1");
    play.Tap(Vec2{0, -190});  // an impatient second tap must not close the screen that is loading
    ASSERT_TRUE(play.AdvanceUntil([] { return TheStage().SceneName() == "Seafood"; }, 20s));
    EXPECT_TRUE(Packs::IsThere("seafood"));
    EXPECT_EQ(GameSetting.Num_Levels, 5);

    TheStage().AddScene(FindRestaurant(4)->scene, "Missing");  // like a scene whose pack lacks a picture
    TheStage().Open("Map2");
    play.Advance(2s);
    ManageLevel::Instance()->OpenLevelScreen(5);
    TapWhenThere("level-start/button-play");
    EXPECT_TRUE(play.AdvanceUntil([] { return !Packs::IsThere("seafood"); }, 10s));
    TheStage().AddScene(FindRestaurant(4)->scene, "Seafood");
    play.Advance(1s);
    EXPECT_FALSE(TakeLoggedErrors().empty());
    TapWhenThere("level-start/button-play");
    EXPECT_TRUE(Sees("download/button-1")) << "it is offered anew";

    Http().offline = true;
    play.Tap("download/button-1");
    ASSERT_TRUE(Sees("no-internet/button-1"));
    Http().offline = false;
    play.Advance(1s);
    play.Tap("no-internet/button-1");
    EXPECT_TRUE(play.AdvanceUntil([] { return Packs::IsThere("seafood"); }, 10s))
        << "nobody has to ask again";
}

// The web host announces a newer version but does not have it.
TEST_F(TheWorlds, AnOlderKitchenIsPlayedWhenTheNewerOneDoesNotCome) {
    Fetch({"map3", "seafood"});
    JumpToLevel(2, 5);
    Store().SetInt("UnlockRes4", 1);
    ASSERT_TRUE(Packs::Open("map3"));
    Http().standIn = [](const std::string& address, const HttpForm&) {
        return address.ends_with(".zip") ? HttpAnswer{404, "", ""}
                                         : HttpAnswer{200, "", R"({"bundleres7": "newer"})"};
    };
    GameSetting.versionBundle["Res7"] = "newer";
    for (bool isAsked : {true, false}) {
        TheStage().Open("Map2");
        play.Advance(2s);
        ManageLevel::Instance()->OpenLevelScreen(5);
        TapWhenThere("level-start/button-play");
        if (isAsked) {
            TapWhenThere("download/button-1");
            TapWhenThere("download-failed-no");
        }
        EXPECT_TRUE(play.AdvanceUntil([] { return TheStage().SceneName() == "Seafood"; }, 20s)) << Popup();
    }
    Http().standIn = nullptr;
}

TEST_F(TheWorlds, TheLastOneEndsWithAFarewell) {
    Packs::UseBuilt();
    Finish(3);
    TheStage().Open("Map3");
    TapWhenThere("button-next-world");
    TapWhenThere("button-collect");
    TapWhenThere("farewell/button-enter");
    EXPECT_TRUE(Sees("worlds/popup"));
}

TEST_F(TheWorlds, ABadgeLeadsToTheNewOneUntilHeHasBeenThere) {
    Packs::UseBuilt();
    Finish(1);
    Store().SetString("RewardWorld1", "done");
    Store().SetString("UnlockWorld2", "ok");
    for (bool isSeen : {false, true}) {
        if (isSeen) Store().SetInt("Levels2", 1);
        TheStage().Open("Map1");
        play.Advance(3s);
        EXPECT_EQ(play.IsShown("worlds-note"), !isSeen);
        EXPECT_EQ(play.IsShown("lock-hand"), !isSeen);
        play.Tap("levels/level-71");
        EXPECT_EQ(play.AdvanceUntil([] { return TheStage().SceneName() == "Map2"; }, 5s), !isSeen);
    }
}

TEST_F(TheWorlds, WhoHasAllStarsOfOneIsShownTheWayToAnother) {
    Packs::UseBuilt();
    JumpToLevel(2, 6);
    for (int level = 1; level <= 70; ++level) Store().SetInt("RankLevel_1_" + std::to_string(level), 3);
    GameSetting.IDWorldMap = 1;
    TheStage().Open("Map1");
    play.Advance(3s);
    EXPECT_FALSE(play.IsShown("button-quick-play"));
    EXPECT_TRUE(play.IsShown("lock-hand"));
    ManageLevel::Instance()->OpenLevelScreen(70);
    ASSERT_TRUE(Sees("level-start/button-find"));
    EXPECT_EQ(play.Find<Text>("level-start/text-next")->Shown(), "OK") << "no level is left to go to";
    play.Tap("level-start/button-find");
    play.Advance(1s);
    play.Tap("levels/level-71");
    ASSERT_TRUE(Sees("world-2/card"));
    play.Tap("world-2/card");  // the card does the same as its button
    EXPECT_TRUE(play.AdvanceUntil([] { return TheStage().SceneName() == "Map2"; }, 20s));
}

TEST_F(TheWorlds, TheLetterWaitsUntilTheShopIsClosed) {
    Packs::UseBuilt();
    Finish(1);
    TheStage().Open("Map1");
    TapWhenThere("button-next-world");
    TapWhenThere("button-collect");
    UIMapHandle::Instance()->OnShowShop();  // while the coins fly
    play.Advance(6s);
    EXPECT_EQ(Popup(), "shop");
    TopPopup()->HidePopup();
    EXPECT_TRUE(Sees("letter/button-enter"));
}

TEST_F(TheWorlds, TheLastStarOfAllIsNotWonInSilence) {
    Packs::UseBuilt();
    JumpToLevel(3, 90);
    for (const World& world : Worlds)
        for (int level = 1; level <= world.levels; ++level)
            Store().SetInt("RankLevel_" + std::to_string(world.id) + "_" + std::to_string(level), 3);
    for (bool isNews : {true, false}) {
        TheStage().Open("Map1");
        ASSERT_EQ(Sees("farewell/button-enter"), isNews) << Popup();
        if (!isNews) break;
        EXPECT_EQ(play.Find<Text>("farewell/stars")->Shown(), "750 / 750");
        play.Tap("farewell/button-enter");
        play.Advance(3s);
        EXPECT_FALSE(play.Find("worlds")) << "there is nothing left to choose";
    }
}

TEST_F(TheWorlds, TheLetterComesAtTheNextStartIfTheGameStopsBefore) {
    Packs::UseBuilt();
    for (auto [world, letter] : {std::pair{1, "letter"}, {3, "farewell"}}) {
        const std::string map = "Map" + std::to_string(world);
        Finish(world);
        TheStage().Open(map);
        TapWhenThere("button-next-world");
        ASSERT_TRUE(Sees("button-collect"));
        TheStage().Close();
        TheStage().Open(map);
        TapWhenThere(std::string(letter) + "/button-enter");
        EXPECT_TRUE(Sees("worlds/popup")) << "it leads on as if nothing had happened";
        TheStage().Open(map);
        play.Advance(5s);
        EXPECT_FALSE(play.Find(letter));
    }
}

TEST_F(TheWorlds, WhoeverSignsUpForNewsGetsGems) {
    Open(5);
    play.Advance(2s);
    OpenPopup("coming-soon");
    ASSERT_TRUE(Sees("button-send"));
    play.Tap("button-send");
    EXPECT_TRUE(play.IsShown("mark-cross")) << "no address yet";
    play.Tap("mail");
    play.Type(" mia@example.com");
    const int gems = GameConstan.GetGem();
    play.Tap("button-send");
    TapWhenThere("button-collect");
    play.Advance(4s);
    EXPECT_EQ(GameConstan.GetGem(), gems + 5);
}

TEST_F(TheWorlds, FireworksGreetTheFirstWinOfOneOfTheLastLevels) {
    Packs::UseBuilt();
    for (int star : {1, 2}) {
        JumpToLevel(3, 86);
        Store().SetInt("RankLevel_3_85", star);
        GameSetting.Num_Levels = GameSetting.Num_LevelsTmp = 85;
        GameSetting.RankLevel = star;
        TheStage().Open("Map3");
        size_t most = 0;
        for (int step = 0; step < 20; ++step) {
            play.Advance(0.1s);
            most = std::max(most, play.Find("fireworks")->Children().size());
        }
        EXPECT_EQ(most >= 3, star == 1) << most;
    }
}

TEST_F(TheWorlds, NothingFromAPackShowsBeforeItIsThere) {
    std::set<std::string> packed;
    for (auto& file :
         std::filesystem::recursive_directory_iterator(TheDevice().AssetFolder().parent_path() / "packs"))
        if (file.path().extension() == ".json")
            for (auto& [name, where] : Json::Parse(*ReadFile(file))["pictures"].Fields()) packed.insert(name);
    ASSERT_GT(packed.size(), 500);
    Open(5);
    play.Advance(1s);
    for (const char* screen : {"worlds", "download", "coming-soon", "letter"}) {
        if (std::string_view(screen) == "download") UIDownload::OfWorld(2, "test");
        else OpenPopup(screen);
        play.Advance(0.5s);
        for (Image* image : TopPopup()->node().GetAll<Image>())
            EXPECT_FALSE(packed.contains(image->picture.Name())) << screen << " shows " << image->picture.Name();
    }
    Node& loading = TheStage().Spawn("loading", TheStage().Root());
    for (Image* image : loading.GetAll<Image>()) EXPECT_FALSE(packed.contains(image->picture.Name()));
}

TEST_F(TheWorlds, AllPlacesOfOneCanBeLookedUpAndShownOnTheMap) {
    Open(45);
    play.Advance(2s);
    play.Tap("tab-map");
    ASSERT_TRUE(Sees("places/popup"));
    EXPECT_EQ(play.Find<Text>("place-stars")->Shown(), "4/90") << "it begins where the player is";
    play.Tap("places/tab-1");
    play.Advance(0.5s);
    for (auto* level : play.Find("places/content")->GetAll<DragSelectLevel>())
        if (level->idLevel == 3) play.Tap(level->node().PlaceOnCanvas());
    play.Advance(3s);
    EXPECT_EQ(Popup(), "");
    EXPECT_LT(std::abs(play.Find("levels/level-3")->PlaceOnCanvas().x), 640);
}

TEST_F(TheWorlds, EveryRoadPassesAllLevelsAndRestaurants) {
    Packs::UseBuilt();
    for (const World& world : Worlds) {
        SCOPED_TRACE("world " + std::to_string(world.id));
        JumpToLevel(world.id, 1);
        TheStage().Open("Map" + std::to_string(world.id));
        EXPECT_EQ(TheStage().Root().GetAll<MapLand>().front()->LevelPlaces().size(),
                  static_cast<size_t>(world.levels) + 1)
            << "with its end";
        std::multiset<int> drawn, expected;
        for (auto* place : TheStage().Root().GetAll<RestaurantPlace>(false)) drawn.insert(place->restaurant);
        for (const Restaurant& its : Restaurants)
            if (its.world == world.id) expected.insert(its.id);
        EXPECT_EQ(drawn, expected);
    }
}
