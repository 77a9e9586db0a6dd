// Films for a gift and between levels, played by taps with the test network, and with one that has its moods.
#include "ads/AllAdsController.h"
#include "ads/MapFilm.h"
#include "ads/Tickets.h"
#include "app/Boosters.h"
#include "app/MyFirebase.h"
#include "app/Pay.h"
#include "app/ProcessLoading.h"
#include "level/GameManage.h"
#include "platform/sound/Sound.h"
#include "platform/store/KeyValueStore.h"
#include "platform/widgets/Text.h"
#include "state/ConnectDB.h"
#include "state/FilmsToday.h"
#include "state/GameConstan.h"
#include "support/Films.h"
#include "support/HeardStatistics.h"
#include "support/KitchenShift.h"
#include "support/Look.h"
#include "support/TempFolder.h"
#include "ui_fx/RewardPopup.h"

namespace {
// Brings the player to the map with films available. Settings that a test changes are reset when
// it ends, because GameSetting is global and would carry them into the next test.
struct OnMap : Playthrough {
    explicit OnMap(int newest = 5) : Playthrough({}) {
        // Connecting is skipped if an earlier test has already filled the tables. LoadDataGame
        // runs each time, also after the destructor below has reset GameSetting.
        if (ConnectDB.tables.Empty()) ConnectDB.Connect();
        ConnectDB.LoadDataGame();
        Store().SetInt("Levels1", newest);
        Store().SetString("TimeLogin", now.Text());
        GameSetting.isPlayGame = true;  // no level opens by itself
        TheStage().Open("Map1");
        AdvanceUntil(&MapFilm::IsThere, 8s);  // it rests after a film, even one of the test before
        Advance(1.5s);
    }
    // The body runs before `films` and the Playthrough base are destroyed, so both still exist
    // while the settings are reset.
    ~OnMap() { GameSetting = {}; }
    // No time passes after the tap, so the checks that follow run while the film's card is still
    // going away.
    void Watch() {  // the film that has just begun, to its end
        Advance(5.5s);
        Tap("test-video/button-collect");
    }
    bool IsSilent() const { return TheSound().Volume("Master") < -70; }
    // Constructed before the constructor's body, so films are available when the map opens.
    Films films;
};

// Tells its films when the test wants it.
struct MoodyNetwork : AdNetwork {
    void Load(Film film, std::function<void(bool)> answer) override {
        // The comma joins both steps under the condition, so loads of other kinds of film are
        // neither recorded nor answered.
        if (film == Film::ForGift) loads.push_back(TheStage().realTime), answers = std::move(answer);
    }
    bool IsReady(Film) const override { return ready; }
    // A film shown here has no length. It lasts until the test calls `closed`, and the next film
    // replaces that callback.
    void Show(Film, std::function<void(bool)> told) override { closed = std::move(told); }
    std::vector<double> loads;
    std::function<void(bool)> answers, closed;
    bool ready = false;
};
// A playthrough on the moody network. The order of the members matters: `network` is installed
// before `films` is constructed.
struct Moody : Playthrough {
    Moody() : Playthrough({}) {}
    static MoodyNetwork* Install() {
        // Replaces the previous network and destroys it, so pointers from an earlier Install must
        // not be used any more. The returned pointer doesn't own the network.
        TheAdNetwork() = std::make_unique<MoodyNetwork>();
        return dynamic_cast<MoodyNetwork*>(TheAdNetwork().get());
    }
    void Ask() {
        // The callback refers to this object, so it has to outlive the requests it makes.
        Outside.ShowRewardedVideo("here", [this](bool watched) { ends.push_back(watched); });
    }
    MoodyNetwork* network = Install();
    // Gets one entry for each answer in the order of arrival: true for a watched film, false for a
    // refused or abandoned one.
    std::vector<bool> ends;
    Films films;
};
}  // namespace

// The first film is closed early and brings no heart. The second is watched to its end from the
// same popup, which has stayed open.
TEST(Films, GiveWhatTheyPromiseToWhoSeesTheirEnd) {
    OnMap play;
    GameConstan.SetHeart(0);
    OpenPopup("out-of-hearts");
    play.Advance(1s);
    play.Tap("button-watch");
    play.Advance(1s);
    Look("film");
    EXPECT_TRUE(play.IsSilent());
    play.Tap("test-video/button-collect");  // still grey
    play.Tap("test-video/button-close");
    play.Advance(1s);
    EXPECT_FALSE(play.IsSilent());
    EXPECT_EQ(GameConstan.GetHeart(), 0);
    play.Tap("button-watch");
    play.Watch();
    EXPECT_EQ(GameConstan.GetHeart(), 1) << "he has it while the card still goes away";
    play.Advance(1s);
    OpenPopup("out-of-hearts");
    play.Advance(1s);
    EXPECT_NE(play.Find<Text>("watch-label")->Shown(), "Watch") << "the next one has to wait";
}

// With 10 gems drawn, the second film turns the tile to 20, and the player ends up with 20 more
// than before, not 30.
TEST(Films, OnTheMapGiveGemsAndTheSameOnceMore) {
    OnMap play;
    int gems = GameConstan.GetGem();
    Look("map");
    play.Tap("button-video");
    play.Watch();
    play.Advance(3s);
    Look("reward");
    // Read from the screen, since the amount is drawn from tickets and differs between runs.
    int drawn = std::stoi(play.Find<Text>("tile-2/number")->Shown());
    play.Advance(12s);  // as long as he has a choice
    play.Tap("button-double");
    // This also outlasts the 5.5 s of the film, so its collect button works by now.
    play.Advance(12s);  // longer than the reward waits for a tap
    play.Tap("test-video/button-collect");
    play.Advance(1s);
    Look("doubled");
    EXPECT_EQ(play.Find<Text>("tile-2/number")->Shown(), std::to_string(2 * drawn));
    EXPECT_FALSE(play.IsShown("button-double"));
    EXPECT_TRUE(play.AdvanceUntil([&] { return !play.Find("reward"); }, 15s)) << "it collects by itself";
    EXPECT_EQ(GameConstan.GetGem(), gems + 2 * drawn);
    EXPECT_EQ(FilmsOfMap.Left(), GameSetting.MaxWatchAds - 2);
    play.Advance(2s);
    EXPECT_FALSE(play.IsShown("button-video")) << "it rests";
    // Together with the 2 s above, 9 s have gone by since the reward closed, and the button must
    // be back.
    play.Advance(7s);
    EXPECT_TRUE(play.IsShown("button-video"));
}

// First lets midnight pass in the usual way, then sets the clock a year ahead and back again.
TEST(Films, OfADayComeBackAtMidnight) {
    OnMap play;
    // With 90 s left, the countdown shows one minute and some seconds, so the comparison below
    // needs only "01:".
    play.now = DateTime::Of(2026, 6, 1, 23, 58, 30);
    for (int film = 0; film < GameSetting.MaxWatchAds; ++film) FilmsOfMap.Count();
    play.Advance(1s);
    Look("used-up");
    EXPECT_EQ(play.Find<Text>("video-text")->Shown().substr(0, 3), "01:");
    play.Tap("button-video");
    play.Advance(0.5s);
    Look("tomorrow");
    EXPECT_FALSE(play.Find("test-video"));
    play.now = DateTime::Of(2026, 6, 2);
    // Gives the button time to replace the countdown after the jump of the clock.
    play.Advance(1.1s);
    EXPECT_EQ(FilmsOfMap.Left(), GameSetting.MaxWatchAds);
    EXPECT_EQ(play.Find<Text>("video-text")->Shown(), "Free");
    EXPECT_EQ(play.Find<Text>("videos-left")->Shown(), std::to_string(GameSetting.MaxWatchAds));

    play.now = DateTime::Of(2027, 6, 2);
    // Nine films exceed the day's limit, so the first check below also shows that the number left
    // doesn't fall below zero.
    for (int film = 0; film < 9; ++film) FilmsOfMap.Count();
    play.now = DateTime::Of(2026, 6, 2);
    EXPECT_EQ(FilmsOfMap.Left(), 0) << "a clock that was ahead brings no second helping";
    play.now = DateTime::Of(2026, 6, 3);
    EXPECT_EQ(FilmsOfMap.Left(), GameSetting.MaxWatchAds) << "nor does it lock them for a year";
}

TEST(Films, OfAGuestBringHisParcel) {
    OnMap play(9);
    Store().SetString("TutorialMap7", "Ok");
    GameSetting._NumberWinAds = GameSetting.Customerads_State;
    // The map was first opened before the win count was set. Opening it again lets the guest come.
    TheStage().Open("Map1");
    ASSERT_TRUE(play.AdvanceUntil([&] { return play.IsShown("guest-gift"); }, 5s));
    play.Advance(1s);
    Look("guest");
    play.Tap("button-watch");
    play.Watch();
    // The parcel is written down as owed when the film ends, before it is collected. The entry
    // disappears once the player has it.
    EXPECT_NE(Store().GetString("OwedPrizes").find("Customer_ads"), std::string::npos);
    play.Advance(3s);
    Look("parcel");
    play.Tap("button-collect");
    play.Advance(5s);
    EXPECT_EQ(Store().GetString("OwedPrizes").find("Customer_ads"), std::string::npos);
    // With 1 as the default, a key that is missing can't pass for a stored zero.
    EXPECT_EQ(Store().GetInt("_NumberWinAds", 1), 0);
}

// What lies on the disk after each write, from the end of the film to the wallet: whoever goes on from there has one gift.
TEST(Films, GiveOnceAfterAKillAtAnyWrite) {
    TempFolder folder;
    OnMap play;
    Store().Open(folder / "store");
    // Written after the store has been opened, so the copies start from this balance as well.
    GameConstan.SetGem(100);
    play.Tap("button-video");
    play.Advance(5.5s);
    std::vector<std::filesystem::path> killed;
    auto write = [&] {
        Store().Flush();
        killed.push_back(folder / ("killed-" + std::to_string(killed.size())));
        copy(folder / "store", killed.back());
    };
    play.Tap("test-video/button-collect");
    // The copies cover 8 s, from the tap that ends the film, through the tap on the reward after 3
    // s, until the gems have arrived.
    for (int moment = 0; moment < 80; ++moment) {
        write();
        if (moment == 30) play.Tap("reward/button-collect");
        play.Advance(0.1s);
    }
    // The balance of the run that nobody interrupted is the measure for all the copies.
    const int held = GameConstan.GetGem();
    EXPECT_GT(held, 100);
    for (auto& file : killed) {
        Store().Open(file);
        // Pays what a copy still owes. If the gems had already reached the wallet in that copy,
        // nothing may be added a second time.
        OwedPrizes::PayAll();
        EXPECT_EQ(GameConstan.GetGem(), held) << file;
        EXPECT_EQ(FilmsOfMap.Left(), GameSetting.MaxWatchAds - 1) << file;
    }
    Store().Open("");
}

// The case without a screen name uses the button on the map itself. The others open their popup
// first.
TEST(Films, WithoutANetworkEveryButtonSaysSo) {
    OnMap play;
    GameConstan.SetHeart(0);
    Outside.HasInternet = [] { return false; };
    for (auto [screen, button] : {std::pair{"", "button-video"},
                                  {"out-of-hearts", "button-watch"},
                                  {"guest-gift", "button-watch"},
                                  {"shop-film", "watch-coin"}}) {
        if (*screen) OpenPopup(screen);
        play.Advance(1s);
        play.Tap(button);
        play.Advance(1s);
        EXPECT_TRUE(play.IsShown("no-internet")) << button;
        while (UIPopup* open = TopPopup()) open->HidePopup();
        // More than one popup can be open here, the message and the offer below it, so the loop
        // above closes them all.
        play.Advance(1s);
    }
}

// The limit comes from the loaded settings and has to be exactly three: three films are watched,
// and the fourth tap must start none.
TEST(Films, TheShopLetsChooseSomeTimesADay) {
    OnMap play;
    int coins = GameConstan.GetCoin(), gems = GameConstan.GetGem();
    for (const char* button : {"watch-gem", "watch-coin", "watch-gem"}) {
        OpenPopup("shop-film");
        play.Advance(1s);
        Look("choice");
        play.Tap(button);
        play.Watch();
        play.Advance(0.5s);
        TopPopup()->HidePopup();
        play.Advance(1s);
    }
    EXPECT_EQ(GameConstan.GetGem(), gems + 2 * GameSetting.GemsWatchShop);
    EXPECT_EQ(GameConstan.GetCoin(), coins + GameSetting.CoinsWatchShop);
    OpenPopup("shop-film");
    play.Advance(1s);
    Look("no-choice");
    play.Tap("watch-gem");
    play.Advance(1s);
    EXPECT_FALSE(play.Find("test-video"));
}

// An offer that finds another screen open is given up for good. Otherwise offers come until the
// day's limit, and a day later the full number is left again.
TEST(Films, AfterShoppingComeSomeTimesWithinADay) {
    OnMap play;
    Outside.OfferFilmAfterShop();
    play.Advance(1s);
    OpenPopup("settings");  // he wants something else
    play.Advance(3s);
    // The offer must not appear after the screen has closed either, so the test waits another 3 s.
    TopPopup()->HidePopup();
    play.Advance(3s);
    EXPECT_FALSE(play.Find("film-after-shop"));

    int offered = 0;
    for (int visit = 0; visit < 5; ++visit) {
        Outside.OfferFilmAfterShop();
        play.Advance(3s);
        // Without an offer, there is no film to watch and no popup to close. The remaining visits
        // still run, to show that the offers have really stopped.
        if (!play.IsShown("film-after-shop")) continue;
        ++offered;
        Look("after-shop");
        play.Tap("watch-gem");
        play.Watch();
        play.Advance(0.5s);
        TopPopup()->HidePopup();
        play.Advance(1s);
    }
    EXPECT_EQ(offered, GameSetting.IAPAds_State);
    play.now = play.now + 86400;
    EXPECT_EQ(FilmsAfterShop::Left(), GameSetting.IAPAds_State);
}

// The first half earns exactly the missing gems with one film, and the offer closes. The second
// half turns down a film in the shop and is offered one again on the map.
TEST(Films, AreOfferedInTheShopAndWhenItCloses) {
    OnMap play(9);
    GameConstan.SetGem(0);
    const int each = GameSetting.GemsWatchShop;
    OfferGems(each);  // so many are missing
    play.Advance(1s);
    Look("gems-short");
    // Both the map and the offer have a button of this name, so the path says which one is meant.
    play.Tap("gems-short/button-video");
    play.Watch();
    play.Advance(3s);
    play.Tap("reward/button-collect");
    play.Advance(5s);
    EXPECT_EQ(GameConstan.GetGem(), each);
    EXPECT_FALSE(IsAnyPopupOpen()) << "he has them now";

    OpenPopup("shop");
    play.Advance(1s);
    play.Tap("free-film");
    play.Advance(1s);
    play.Tap("shop-film/button-close");
    play.Advance(1s);
    play.Tap("shop/button-close");
    play.Advance(3s);
    Look("shop-closed");
    EXPECT_TRUE(play.IsShown("film-after-shop"));
}

// ---- In a level ----

TEST(Films, DoubleTheCoinsOfAWinOnceHoweverFastHeGoesOn) {
    // The player goes on almost at once, a little later or after a good while. The coins must come
    // out the same each time.
    for (auto waits : {0.1s, 1.0s, 3.0s}) {
        KitchenShift play(1, 9, 1);
        Films films;
        int coins = GameConstan.GetCoin();
        GameManage::Instance()->TestButton(1);
        ASSERT_TRUE(play.AdvanceUntil([&] { return play.IsShown("button-double-coins"); }, 20s));
        play.Advance(3s);
        EXPECT_EQ(play.Find<Text>("doubles-left")->Shown(), std::to_string(GameSetting._countDoubleCoin));
        // The win is already in the wallet here. If it was 50, the film adds another 50, which
        // makes the coins from before plus 100.
        int won = GameConstan.GetCoin() - coins;
        float music = TheSound().Volume("MusicVol");
        Look("double-coins");
        play.Tap("button-double-coins");
        play.Advance(5.5s);
        play.Tap("test-video/button-collect");
        play.Advance(waits);
        Look("doubled-coins");
        play.Tap("button-continue");
        play.Advance(1s);
        EXPECT_EQ(GameConstan.GetCoin(), coins + 2 * won) << waits.count();
        EXPECT_EQ(TheSound().Volume("MusicVol"), music);
        // The film used up one doubling. The count is global, so it is set back for the next round
        // and for other tests.
        GameSetting._countDoubleCoin = 3;
    }
}

// The level must stay paused from the choice of the helper until the film has been collected, and
// the helper must then work at once.
TEST(Films, BringAHelperWhileTheLevelStands) {
    KitchenShift play(2, 25, 1);
    Films films;
    const Booster& speed = BoosterNumber(4);
    // With none in stock, the tap on the helper leads to the offer of a film.
    speed.Held() = 0;
    play.Advance(2s);
    const float music = TheSound().Volume("MusicVol");
    play.Tap("helper-1");
    play.Advance(1s);
    const int left = GameSetting.CUS_NUM;
    // Keeps the pause flag from before the film as a number. The check below thus requires that
    // the level was paused before the film began and still is during it.
    const double patience = GameSetting.isOnPause;
    play.Tap("button-video");
    // The film is over after 7 s but hasn't been collected, so the level must not go on yet.
    play.Advance(7s);
    EXPECT_TRUE(GameSetting.isOnPause && patience);
    EXPECT_EQ(GameSetting.CUS_NUM, left);
    play.Tap("test-video/button-collect");
    play.Advance(1s);
    EXPECT_FALSE(GameSetting.isOnPause);
    EXPECT_TRUE(play.IsShown("helper-1-used"));
    // The helper was used directly and must not be added to the stock as well.
    EXPECT_EQ(speed.Held(), 0);
    EXPECT_EQ(TheSound().Volume("MusicVol"), music);
}

TEST(Films, BetweenLevelsHoldTheCurtain) {
    KitchenShift play(1, 9, 1);
    Films films;
    play.Advance(0.1s);
    GameSetting.MaxAdsEndgameTemp = 20;
    GameManage::Instance()->TestButton(2);
    ASSERT_TRUE(play.AdvanceUntil([&] { return play.IsShown("button-map"); }, 20s));
    play.Advance(2s);
    // Remembered to show that the scene doesn't change behind the film.
    const std::string kitchen = TheStage().SceneName();
    play.Tap("button-map");
    // Longer than the film itself: the way to the map must wait for the tap that closes the film,
    // not for its length.
    play.Advance(8s);
    Look("between");
    EXPECT_EQ(TheStage().SceneName(), kitchen);
    play.Tap("test-video/button-collect");
    ASSERT_TRUE(play.AdvanceUntil([&] { return TheStage().SceneName() == "Map1"; }, 5s));
    // The map is checked in the moment it becomes the current scene. Its first popup has to come
    // later, within the 10 s below.
    EXPECT_FALSE(IsAnyPopupOpen()) << "the first screen springs in before his eyes";
    EXPECT_TRUE(play.AdvanceUntil(&IsAnyPopupOpen, 10s));
    Look("map-after");
}

// One that was not there when it was due.
TEST(Films, BetweenLevelsComeLateOnlyToWhoIsFree) {
    OnMap play;
    struct Case {
        const char* meanwhile;
        std::function<void()> happens;
        bool comes = false;
    };
    Node* lesson = nullptr;
    for (auto& [meanwhile, happens, comes] : std::vector<Case>{
             {"he opened a screen", [] { OpenPopup("settings"); }},
             {"a lesson began", [&] { lesson = &TheStage().Spawn("lesson", TheStage().Root()); }},
             {"nothing", [&] { lesson->Remove(); }, true},
             {"another scene loads", [] { ProcessLoading::StartLoading(GameConstan.id_scene_Resort, 5); }}}) {
        // Replaces the network of the previous case, which starts this one without a film that is
        // ready.
        MoodyNetwork* network = Moody::Install();
        bool began = false;
        Outside.ShowInterstitial("here", [&] { began = true; });
        play.Advance(1s);
        // The film becomes ready and the player gets busy in the same moment, without a step in
        // between in which the film could begin.
        network->ready = true;
        happens();
        play.Advance(2.5s);
        EXPECT_EQ(began, comes) << meanwhile;
        EXPECT_EQ(Outside.IsFilmPlaying(), comes) << meanwhile;
        // The callback is set when a film is shown, so this ends the film of the one case that has
        // one.
        if (network->closed) network->closed(true);
        if (UIPopup* open = TopPopup()) open->HidePopup();
        play.Advance(1s);
    }
}

// The request is counted when it is made, exactly once, whether or not a film can be shown.
TEST(Films, BetweenLevelsAreCountedAsAskedForWhetherOrNotOneIsThere) {
    Moody play;
    Heard heard;
    // Keeps the real statistics aside while the listener records the events.
    auto before = std::exchange(TheStatistics(), std::make_unique<Listener>(heard));
    MyFirebase = {};
    MyFirebase.IsFirebaseReady(), heard.start(true);
    AdSettings settings;
    settings.mediation = 0;
    AllAdsController::Start(settings);
    for (bool isThere : {false, true}) {
        // Emptied for each round, so the count of 1 below belongs to this request alone.
        heard.events.clear();
        play.network->ready = isThere;
        Outside.ShowInterstitial("here", [] {});
        EXPECT_EQ(std::ranges::count(heard.events, R"(ShowInterstitial_Call {"place":"here"})"), 1) << isThere;
    }
    play.Advance(1s);
    play.network->closed(true);
    // Has to happen before the test ends, because the listener was built on the local `heard`.
    TheStatistics() = std::move(before);
    MyFirebase = {};
}

// The network shows a film and never reports its end. The player is still held after 80 s, but
// after 95 s the map must have opened.
TEST(Films, WhoseEndIsNeverToldLockNoPlayerIn) {
    KitchenShift play(1, 9, 1);
    TheAdNetwork() = std::make_unique<MoodyNetwork>();
    dynamic_cast<MoodyNetwork&>(*TheAdNetwork()).ready = true;
    Films films;
    GameSetting.MaxAdsEndgameTemp = 20;
    GameManage::Instance()->TestButton(2);
    ASSERT_TRUE(play.AdvanceUntil([&] { return play.IsShown("button-map"); }, 20s));
    play.Advance(2s);
    play.Tap("button-map");
    play.Advance(80s);
    EXPECT_NE(TheStage().SceneName(), "Map1");
    play.Advance(15s);
    EXPECT_EQ(TheStage().SceneName(), "Map1");
}

// ---- The network ----

TEST(Films, AreLoadedAgainLessAndLessOften) {
    Moody play;
    // One step is half a second, so the loop covers 75 s. The six waits expected below take 54 s
    // together.
    for (int second = 0; second < 150; ++second) {
        // The callback is taken out before it is called, so each load is answered once, and a new
        // load made during the call keeps its own callback.
        if (auto answer = std::exchange(play.network->answers, {})) answer(false);
        play.Advance(0.5s);
    }
    std::vector<int> waits;
    auto& loads = play.network->loads;
    // Converting to int cuts off the fraction. The added 0.01 keeps a wait measured as 2.999 s
    // from becoming 2.
    for (size_t i = 1; i < loads.size(); ++i)
        waits.push_back(static_cast<int>(loads[i] - loads[i - 1] + 0.01));
    EXPECT_EQ(waits, (std::vector{1, 3, 5, 10, 15, 20}));
}

TEST(Films, ThatAreMissingAreWaitedForAndThenRefused) {
    Moody play;
    play.Ask();
    play.Advance(1s);
    Look("loading");
    EXPECT_TRUE(play.IsShown("film-loading"));
    // The first request is still waiting for a film, so the single entry checked next is the
    // refusal of this second one.
    play.Ask();
    EXPECT_EQ(play.ends, std::vector{false}) << "a second wish is answered at once";
    // After 10 s in total, the first request gives up as well and adds the second entry.
    play.Advance(9s);
    Look("later");
    EXPECT_EQ(play.ends, (std::vector{false, false}));
    EXPECT_TRUE(play.IsShown("film-later"));
    EXPECT_FALSE(Outside.IsFilmPlaying());
}

// A film without a reported end must be given up, with the sound restored, and its late answer
// must not be taken for that of the next film.
TEST(Films, WhoseEndIsNeverToldHoldUpNothing) {
    Moody play;
    play.network->ready = true;
    play.Ask();
    play.Advance(1s);
    EXPECT_TRUE(Outside.IsFilmPlaying());
    play.Advance(90s);
    EXPECT_FALSE(Outside.IsFilmPlaying());
    EXPECT_EQ(TheSound().Volume("Master"), 0);
    // Copied now, because the next film replaces the network's callback.
    auto late = play.network->closed;
    play.Ask();
    EXPECT_EQ(play.ends, std::vector{false});
    // The late answer belongs to the film that was given up. It must neither add an entry nor end
    // the film that has been asked for since.
    late(true);
    EXPECT_EQ(play.ends, std::vector{false}) << "nobody is told twice";
    play.Advance(1s);
    // The end is reported twice, but only one entry may be added.
    for (int told = 0; told < 2; ++told) play.network->closed(true);
    EXPECT_EQ(play.ends, (std::vector{false, true}));
}

TEST(Films, OfAnUnknownNetworkAreNoFilms) {
    Playthrough play{{}};
    Films films;
    // The hook stays empty for an unknown network, so callers can test it before they use it. With
    // 0 below, it is set.
    AllAdsController::Start({{}, {}, {}, 5});
    EXPECT_FALSE(Outside.ShowRewardedVideo);
    AllAdsController::Start({{}, {}, {}, 0});
    ASSERT_TRUE(Outside.ShowRewardedVideo);
    // With 1 s of announcement, the loading card is still alone after 0.8 s, and the film is there
    // after 1.3 s.
    GameSetting.TimeCallAds = 1;  // this one is announced
    play.Advance(0.1s);
    Outside.ShowRewardedVideo("here", [](bool) {});
    play.Advance(0.8s);
    EXPECT_TRUE(play.IsShown("film-loading"));
    EXPECT_FALSE(play.IsShown("test-video"));
    play.Advance(0.5s);
    EXPECT_TRUE(play.IsShown("test-video"));
}

// ---- What is drawn ----

TEST(Tickets, OfTheMapAreAsManyAsTheTableSays) {
    OnMap play;
    const auto tickets = TicketsOfMap();
    // Stops the test if the number is wrong, because the checks below read tickets up to index 98.
    ASSERT_EQ(tickets.size(), 99u);
    for (auto [ticket, kind] : {std::pair{0, 1}, {39, 1}, {40, 2}, {69, 2}, {70, 3}, {89, 3}, {90, 4}, {98, 4}})
        EXPECT_EQ(tickets[static_cast<size_t>(ticket)].gems, GameSetting.videoGem[kind]) << ticket;
}

// Tickets for unknown helpers are left out and not given to another prize. If nothing else
// remains, a single ticket for hearts takes their place.
TEST(Tickets, OfTheGuestLeaveOutWhatHeHasNotMet) {
    OnMap play;
    auto helpers = [] {
        std::map<int, int> found;
        for (const Prize& prize : TicketsOfGuest())
            for (auto [number, many] : prize.boosters) found[number] += many;
        return found;
    };
    EXPECT_EQ(helpers(), (std::map<int, int>{{4, 5}, {5, 5}, {6, 5}, {7, 5}, {8, 5}}));
    Store().SetInt(BoosterNumber(2).mark, 1);
    EXPECT_EQ(helpers().count(2), 1u);
    EXPECT_EQ(helpers().count(1), 0u);
    EXPECT_EQ(TicketsOfGuest().back().heartMinutes, GameSetting.Customerads_HeartIntinifi);

    // A duration of zero must still give something: the last check expects one minute.
    GameSetting.Customerads_HeartIntinifi = 0;
    GameSetting.Per_customerAds_coins = GameSetting.Per_customerAds_gem = 0;
    for (int& tickets : GameSetting.Per_customerAds_boost) tickets = 0;
    GameSetting.Per_customerAds_boost[1] = 120;  // all for a helper he has not met
    ASSERT_EQ(TicketsOfGuest().size(), 1u);
    EXPECT_EQ(TicketsOfGuest()[0].heartMinutes, 1);
}

// Three rounds end a level while a film is due. In the first a rating follows, in the second an
// offer, and in the third neither.
TEST(Films, NeverFollowARatingOrAnOffer) {
    Films films;
    for (auto [rateEvery, offerEvery, opens] :
         {std::tuple{1, 0, "rate"}, {0, 1, "starter-pack"}, {0, 0, "nothing"}}) {
        KitchenShift shift(1, 6, 1);
        int shown = 0;
        // Replaces the hook with a counter, so a film that is asked for is counted but never
        // played.
        Outside.ShowInterstitial = [&](auto&, const auto&) { ++shown; };
        GameSetting.Ads_On = GameSetting.State_AdsWin = GameSetting.SP_On = GameSetting.SP_Res = 1;
        GameSetting.Ads_Num = 2, GameSetting.MaxAdsEndgameTemp = 5;  // one is due
        GameSetting.Rate_Num = rateEvery, GameSetting.SP_Num = offerEvery;
        GameManage::Instance()->TestButton(1);
        ASSERT_TRUE(shift.AdvanceUntil([&] { return shift.IsShown("button-continue"); }, 10s));
        shift.Advance(3s);
        shift.Tap("button-continue");
        shift.Advance(2s);
        EXPECT_EQ(shift.IsShown(opens), rateEvery + offerEvery > 0) << opens;
        if (TopPopup()) TopPopup()->HidePopup();
        shift.Advance(1s);
        // The third round is the counter-check: without a rating or an offer, one film must be
        // asked for. This proves that a film was due under the same settings in the other rounds.
        EXPECT_EQ(shown, rateEvery + offerEvery > 0 ? 0 : 1) << opens;
    }
}
