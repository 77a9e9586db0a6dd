// A player with two devices is asked which saved game to keep, wherever they are in the game.
#include "app/AudioManage.h"
#include "app/LevelSetup.h"
#include "level/UIGamePlayHandle.h"
#include "platform/net/HttpClient.h"
#include "platform/widgets/Input.h"
#include "platform/widgets/Text.h"
#include "shop/Grant.h"
#include "shop/IAPControler.h"
#include "shop/LoadingIAP.h"
#include "shop/ShopController.h"
#include "social/HeartMail.h"
#include "social/MyFacebookUtil.h"
#include "social/TestFriends.h"
#include "state/ConnectDB.h"
#include "state/ImmortalHeart.h"
#include "state/LevelProgress.h"
#include "state/StorePrices.h"
#include "support/Devices.h"
#include "support/PlaySession.h"
#include "support/SaveScreenshot.h"
#include "support/SkipMapTutorials.h"

namespace {
struct Choice : Devices {
    ~Choice() override {
        TheFriends() = nullptr;
        Http().offline = false;
    }

    // Opens the map on this device for a player who has reached this level.
    void Arrive(int level) {
        UserDataUtils::SetInt("FirstInteraction", 1);
        UserDataUtils::SetInt("Levels1", level);
        SkipMapTutorials();
        UserDataUtils::SetString("MAX_LEVEL", std::to_string(level) + "-1");
        UserDataUtils::SetString("TimeLogin", play.now.Text());
        TheStage().Open("Loading");
        EXPECT_TRUE(session.IsIn("Map1"));
        play.Advance(1s);
    }
    void ArriveWith(const std::string& tablet, int currentLevel) {  // the server knows its game by this name
        Take(tablet);
        Storage().SetString("SYNC_USERNAME", tablet);
        Arrive(currentLevel);
        play.Advance(6s);
    }
    void LogIn(const char* player) {
        OpenPopup("friends-login");
        ASSERT_TRUE(session.WaitFor("friends-login/popup/button-login"));
        SaveScreenshot("login");
        play.Tap("friends-login/popup/button-login");
        ASSERT_TRUE(session.WaitFor("test-login/popup/button-login"));
        play.Tap(player);
        SaveScreenshot("who");
        play.Tap("test-login/popup/button-login");
        EXPECT_TRUE(play.AdvanceUntil(&LoadingIAP::IsShown, 1s)) << "the login shows no sign of progress";
    }
    std::string OfServer(const std::string& player) {
        return server.Players().Save(server.Players().FindName(player)->id);
    }
    void Buy(const std::string& transaction) {
        IAPControler::Instance();
        TheProductStore()->onPurchase({transaction, "gems_125"});
        ASSERT_TRUE(session.WaitFor("purchase-reward/button-collect"));
        play.Advance(2s);
        play.Tap("purchase-reward/button-collect");
        play.Advance(10s);
        EXPECT_EQ(OnServer(), Here());
    }
    void WaitForNoticeOfAnotherDevice(const std::string& tablet) {  // with 77 coins on this device
        ArriveWith(tablet, 5);
        PlayElsewhere(tablet);
        UserDataUtils::SetInt("PlayerCoins", 77);
        ASSERT_TRUE(session.WaitFor("other-device-ok"));
    }
    std::string PlayElsewhere(const std::string& name, const char* best = "12-1") {
        auto player = server.Players().FindName(name);
        player->lastDevice = "phone";
        server.Players().Write(*player, Json::Object{{"PlayerCoins", 1}, {"MAX_LEVEL", best}}, {}, false);
        return OfServer(name);
    }
    void ComeBackTo(const char* device) {  // the next day
        Take(device);
        Storage().SetString("SYNC_USERNAME", "noah");
        play.now = play.now + 86400;
        TheStage().Open("Loading");
        play.Advance(10s);
        if (play.IsShown("other-device-ok")) play.Tap("other-device-ok");
        play.Advance(10s);
    }
    static void Reach(int level) {
        UserDataUtils::SetInt("Levels1", level);
        UserDataUtils::SetString("MAX_LEVEL", std::to_string(level) + "-1");
    }
    void ShareOneGame(int level) {  // between tablet and phone
        for (auto [device, reached] : {std::pair{"tablet", level}, {"phone", 2}}) {
            Take(device);
            UserDataUtils::SetInt("FirstInteraction", 1);
            Reach(reached);
            play.Advance(6s);
            ComeBackTo(device);
        }
        ASSERT_TRUE(session.WaitFor("keep-cloud"));
        Keep("keep-cloud");
        play.Advance(10s);
    }
    void Keep(const char* game) {
        play.Tap(game);
        ASSERT_TRUE(session.WaitFor("message-yes"));
        SaveScreenshot("sure");
        play.Tap("message-yes");
    }
    void Choose(bool keepsCloud) {  // between 77 coins here and the game played on the other device
        ASSERT_TRUE(session.IsIn("SyncData"));
        ASSERT_TRUE(session.WaitFor("keep-device"));
        Keep(keepsCloud ? "keep-cloud" : "keep-device");
        ASSERT_TRUE(session.IsIn("Map1"));
        EXPECT_EQ(GameConstan.GetCoin(), keepsCloud ? 1 : 77);
        EXPECT_EQ(LevelProgress::CurrentLevel(1) == 12, keepsCloud);
    }
    PlaySession session{play};
};
}  // namespace

TEST_F(Choice, ALoginBringsAGiftAndASecondDeviceAsksWhichGameToKeep) {
    UseTestFriends();
    Take("tablet");
    Arrive(9);
    int gems = GameConstan.GetGem();
    LogIn("player-2");
    play.Advance(8s);
    EXPECT_EQ(GameConstan.GetGem(), gems + 10);
    EXPECT_EQ(OnServer(), Here());

    for (bool keepsCloud : {true, false}) {
        SCOPED_TRACE(keepsCloud);
        Take(keepsCloud ? "phone" : "laptop");
        Arrive(4);
        IAPControler::Instance();
        EXPECT_TRUE(play.AdvanceUntil(&ArePricesKnown, 10s));
        UserDataUtils::SetInt("PlayerCoins", 77);
        gems = GameConstan.GetGem();
        LogIn("player-2");
        ASSERT_TRUE(session.IsIn("SyncData"));
        ASSERT_TRUE(session.WaitFor("keep-cloud"));
        SaveScreenshot("choice");
        Keep(keepsCloud ? "keep-cloud" : "keep-device");
        ASSERT_TRUE(session.IsIn("Map1"));
        play.Advance(8s);
        EXPECT_EQ(LevelProgress::CurrentLevel(1), keepsCloud ? 9 : 4);
        EXPECT_EQ(GameConstan.GetGem(), keepsCloud ? 10 : gems + 10) << "each game gets the gift once";
        EXPECT_FALSE(UserDataSyncBehavior::IsChoicePending());
        EXPECT_EQ(OnServer(), Here());
        EXPECT_TRUE(ArePricesKnown()) << "without prices, nothing can be bought in the chosen game";
    }
}

// This holds no matter which game the server knew the purchases from, or how old they are.
TEST_F(Choice, PurchasesOfBothGamesAreKeptInTheChosenOne) {
    UseTestFriends();
    for (auto [keepsCloud, player] : {std::pair{true, "player-2"}, {false, "player-3"}}) {
        const std::string name = player;
        SCOPED_TRACE(name);
        Take("tablet of " + name);
        Arrive(9);
        LogIn(player);
        play.Advance(8s);
        Buy(name + " 1");
        Take("phone of " + name);
        Arrive(4);
        Buy(name + " 2");
        LogIn(player);
        ASSERT_TRUE(session.WaitFor("keep-cloud"));
        Keep(keepsCloud ? "keep-cloud" : "keep-device");
        ASSERT_TRUE(session.IsIn("Map1"));
        ASSERT_TRUE(session.WaitFor("purchase-reward/button-collect"));
        play.Advance(8s);
        EXPECT_EQ(GameConstan.GetGem(), 140 + 140 + 10);
        EXPECT_EQ(OnServer(), Here());
    }
}

// While the player chooses, the other device goes on: it either reaches a new level or only looks around.
TEST_F(Choice, ACarriedOverPurchaseIsNoReasonToAskAgain) {
    for (const char* best : {"14-1", "12-1"}) {
        SCOPED_TRACE(best);
        const std::string tablet = std::string("tablet ") + best;
        ArriveWith(tablet, 5);
        PlayElsewhere(tablet);
        PendingRewards bought;
        Grant::Deliver(*FindProduct("gems_125"), tablet, bought);
        bought.Grant();
        ASSERT_TRUE(session.WaitFor("other-device-ok"));
        play.Tap("other-device-ok");
        ASSERT_TRUE(session.WaitFor("keep-cloud"));
        Keep("keep-cloud");
        PlayElsewhere(tablet, best);
        ASSERT_TRUE(session.IsIn("Map1")) << "the player was asked again";
        play.Advance(8s);
        EXPECT_EQ(GameConstan.GetGem(), 140);
        EXPECT_EQ(Storage().GetString("MAX_LEVEL"), best);
        EXPECT_TRUE(play.IsShown("purchase-reward/button-collect"));
        EXPECT_EQ(OnServer(), Here());
    }
}

TEST_F(Choice, TheLoginGiftExtendsAShorterTimeOfEndlessHearts) {
    for (auto [running, after] : {std::pair{0, 30}, {20, 50}, {45, 45}}) {
        Take(std::to_string(running));
        if (running) AddTimeInfinity(running);
        play.now = play.now + 300;
        PendingRewards gift;
        MyFacebookUtil::AddLoginGift(gift);
        gift.Grant();
        EXPECT_EQ(SecondsOfImmortalHeart(), after * 60) << running;
    }
}

// A player who only wanted the login gift must not lose a game.
TEST_F(Choice, ALoginThatFindsAnotherGameCanBeUndone) {
    UseTestFriends();
    Take("tablet");
    Arrive(9);
    LogIn("player-2");
    play.Advance(8s);
    Take("phone");
    Arrive(4);
    play.Advance(6s);
    int gems = GameConstan.GetGem();
    LogIn("player-2");
    ASSERT_TRUE(session.IsIn("SyncData"));
    ASSERT_TRUE(session.WaitFor("keep-cloud"));
    play.Tap("keep-cloud");
    ASSERT_TRUE(session.WaitFor("message-no"));
    TheInput().Press(Input::Key::Back);
    play.Advance(1s);
    play.Tap("cloud-choice/button-close");
    ASSERT_TRUE(session.IsIn("Map1"));
    play.Advance(20s);
    EXPECT_EQ(LevelProgress::CurrentLevel(1), 4);
    EXPECT_EQ(GameConstan.GetGem(), gems);
    EXPECT_FALSE(MyFacebookUtil::IsLoginFB() || UserDataSyncBehavior::IsChoicePending());
    EXPECT_EQ(OnServer(), Here()) << "both sides should be as before the login";
    EXPECT_TRUE(HeartMail::Instance()->Messages().empty()) << "the inbox of the other player must not show";
    EXPECT_FALSE(play.IsShown("friends-note"));
}

// One player uses two devices in turns. After the first choice there is nothing left to lose.
TEST_F(Choice, ThePlayerIsNotAskedWhenNothingCanBeLost) {
    ShareOneGame(4);
    for (int level : {4, 5, 6}) {
        for (const char* device : {"tablet", "phone", "tablet", "phone"}) {
            ComeBackTo(device);
            EXPECT_FALSE(play.IsShown("keep-cloud")) << device;
            EXPECT_EQ(LevelProgress::CurrentLevel(1), level) << device;
        }
        Reach(level + 1);
        play.Advance(6s);
    }
}

// The player is offline with one device, as on a train. Values that a mere start writes on the other device (dates, counts,
// refilled hearts) are no loss, but a single gem won there is.
TEST_F(Choice, IfOnlyOneDeviceHasNewProgressItGoesOnWithoutAsking) {
    ShareOneGame(24);
    for (bool bothPlayed : {false, true}) {
        SCOPED_TRACE(bothPlayed);
        ComeBackTo("tablet");
        Http().offline = true;
        GameConstan.SetGem(GameConstan.GetGem() + 2);
        GameConstan.SetHeart(1);
        const int gems = GameConstan.GetGem();
        Storage().Flush();
        Http().offline = false;
        for (int start : {1, 2, 3}) {
            ComeBackTo("phone");
            EXPECT_FALSE(UserDataSyncBehavior::IsChoicePending()) << start;
        }
        if (bothPlayed) GameConstan.SetGem(GameConstan.GetGem() + 1);
        play.Advance(6s);
        ComeBackTo("tablet");
        EXPECT_EQ(play.IsShown("keep-cloud"), bothPlayed);
        EXPECT_EQ(GameConstan.GetGem(), gems);
        EXPECT_EQ(OnServer() == Here(), !bothPlayed);
    }
}

TEST_F(Choice, LookingAroundAndMutingTheMusicIsNoReasonToAsk) {
    ShareOneGame(24);
    Http().offline = true;
    AudioManage::SettingMusic(false);
    UserDataUtils::SetString("Res7_Food1", "OK");  // kitchens unveil their foods as they open
    OpenPopup("upgrade");
    play.Advance(3s);
    Storage().Flush();
    Http().offline = false;
    ComeBackTo("tablet");
    GameConstan.SetGem(GameConstan.GetGem() + 2);
    play.Advance(6s);
    ComeBackTo("phone");
    EXPECT_FALSE(play.IsShown("keep-cloud"));
}

TEST_F(Choice, WinningsAfterTheNoticeOfTheOtherDeviceAreNotDiscardedUnasked) {
    for (bool wins : {false, true}) {
        SCOPED_TRACE(wins);
        std::string tablet = wins ? "tablet of a winner" : "tablet";
        ArriveWith(tablet, 5);
        PlayElsewhere(tablet);
        UserDataUtils::SetInt("OpenOffer", 1);
        ASSERT_TRUE(session.WaitFor("other-device-ok"));
        if (wins) UserDataUtils::SetInt("PlayerCoins", 77);
        play.Advance(1s);
        play.Tap(Vec2{-573, 110});
        play.Advance(1s);
        EXPECT_TRUE(play.IsShown("other-device-ok"))
            << "a tap beside the question, meant for the map, is no answer";
        play.Tap("other-device-ok");
        if (wins) {
            Choose(false);
        } else {
            ASSERT_TRUE(play.AdvanceUntil([] { return GameConstan.GetCoin() == 1; }, 20s));
        }
    }
}

// The player left this device with the question open and went on with the other one.
TEST_F(Choice, TheCloudCardShowsTheLatestProgressAndOneAnswerIsEnough) {
    for (auto [isOnline, keepsCloud] : {std::pair{true, true}, {true, false}, {false, true}}) {
        const std::string tablet =
            std::string("tablet") + (isOnline ? " online" : "") + (keepsCloud ? " left" : "");
        SCOPED_TRACE(tablet);
        WaitForNoticeOfAnotherDevice(tablet);
        Storage().Flush();
        Kill(tablet);
        PlayElsewhere(tablet, "14-1");
        Http().offline = !isOnline;
        TheStage().Open("Loading");
        ASSERT_TRUE(session.WaitFor("keep-cloud"));
        EXPECT_EQ(play.Find("cloud/level")->Get<Text>()->VisibleText(), isOnline ? "Level 14-1" : "Level 12-1");
        Keep(keepsCloud ? "keep-cloud" : "keep-device");
        ASSERT_TRUE(session.IsIn("Map1"));
        Http().offline = false;
        play.Advance(20s);
        EXPECT_EQ(UserDataSyncBehavior::IsChoicePending() || play.IsShown("other-device-ok"), !isOnline)
            << "progress that the player has not seen must not be discarded";
        EXPECT_EQ(OnServer() == Here(), isOnline);
    }
}

TEST_F(Choice, TheLoginGiftSurvivesClosingTheGameBeforeItIsPaid) {
    UseTestFriends();
    Take("tablet");
    Arrive(9);
    int gems = GameConstan.GetGem();
    LogIn("player-2");
    Storage().Flush();
    Kill("tablet");
    for (int start : {1, 2}) {
        SCOPED_TRACE(start);
        Arrive(9);
        EXPECT_EQ(GameConstan.GetGem(), gems + 10);
    }
}

TEST_F(Choice, ALevelAnnouncesTheOtherDeviceAndLeavingItIsFree) {
    for (auto [inTutorial, keepsCloud] : {std::pair{false, false}, {false, true}, {true, false}, {true, true}}) {
        std::string tablet =
            std::string("tablet") + (inTutorial ? " in a tutorial" : "") + (keepsCloud ? " left behind" : "");
        SCOPED_TRACE(tablet);
        ArriveWith(tablet, inTutorial ? 2 : 5);
        ASSERT_TRUE(PrepareAttempt(1, inTutorial ? 2 : 4, 1));
        TheStage().Open("Donut");
        if (inTutorial) {
            ASSERT_TRUE(play.AdvanceUntil([] { return GameSetting.isInTutorial; }, 20s));
        } else {
            play.Advance(8s);
        }
        std::string newer = PlayElsewhere(tablet);
        UserDataUtils::SetInt("PlayerCoins", 77);
        play.Advance(7s);
        if (inTutorial) {
            EXPECT_FALSE(play.IsShown("other-device-ok")) << "a tutorial must finish first";
            FollowTutorial(play);
        }
        ASSERT_TRUE(session.WaitFor("other-device-ok"));
        SaveScreenshot("elsewhere");
        EXPECT_EQ(OfServer(tablet), newer) << "nothing may be overwritten without asking";
        play.Tap("other-device-ok");
        Choose(keepsCloud);
        play.Advance(8s);
        EXPECT_EQ(GameConstan.GetHeart(), 5);
        EXPECT_EQ(OnServer(), Here());
    }
}

TEST_F(Choice, AFinishedLevelOrARunningPurchaseIsNotInterrupted) {
    constexpr int NobodyLeaves = 3;
    for (bool buys : {true, false}) {
        const std::string tablet = buys ? "tablet of a buyer" : "tablet";
        SCOPED_TRACE(tablet);
        ArriveWith(tablet, 5);
        IAPControler::Instance();
        ASSERT_TRUE(play.AdvanceUntil(&ArePricesKnown, 10s));
        ASSERT_TRUE(PrepareAttempt(1, 4, 1));
        TheStage().Open("Donut");
        play.Advance(8s);
        if (buys) {
            GameSetting.Condition_Level = NobodyLeaves;
            GameSetting.isHungry = true;
            ASSERT_TRUE(session.WaitFor("second-chance/button-close"));
            ShopController::Open(TAB_IAP::GEM);
            ASSERT_TRUE(session.WaitFor("pack-3/buy"));
            play.Tap("pack-3/buy");
            ASSERT_TRUE(session.WaitFor("test-shop/buy"));
            play.Tap("test-shop/buy");
        } else {
            GameManage::Instance()->TestButton(1);
        }
        PlayElsewhere(tablet);
        UserDataUtils::SetInt("PlayerCoins", 77);
        UserDataSyncBehavior::Instance()->StopInvokeSyncData();
        UserDataSyncBehavior::Instance()->StartInvokeSyncData();
        const char* nextButton = buys ? "purchase-reward/button-collect" : "button-continue";
        EXPECT_TRUE(play.AdvanceUntil(
            [&] { return play.IsShown("other-device-ok") || play.IsShown(nextButton); }, 20s));
        play.Advance(3s);
        EXPECT_TRUE(UserDataSyncBehavior::IsChoicePending());
        EXPECT_FALSE(play.IsShown("other-device-ok"));
        SaveScreenshot("in-peace");
        UIGamePlayHandle::Instance()->CheckBackMap();
        ASSERT_TRUE(session.IsIn("Map1"));
        EXPECT_TRUE(session.WaitFor("other-device-ok"));
    }
}

TEST_F(Choice, AlsoCountsOffline) {
    for (bool keepsCloud : {false, true}) {
        SCOPED_TRACE(keepsCloud);
        std::string tablet = keepsCloud ? "tablet left behind" : "tablet";
        WaitForNoticeOfAnotherDevice(tablet);
        Http().offline = true;
        play.Tap("other-device-ok");
        Choose(keepsCloud);
        play.Advance(60s);
        UserDataUtils::SetInt("PlayerGems1", 40);
        Http().offline = false;
        play.Advance(20s);
        EXPECT_FALSE(UserDataSyncBehavior::IsChoicePending()) << "the player was asked again";
        EXPECT_EQ(GameConstan.GetGem(), 40);
        EXPECT_EQ(OnServer(), Here());
    }
}

// It is given once, even if the game in the cloud already contains it.
TEST_F(Choice, APurchaseNotYetShownOnTheMapBelongsToTheChosenGame) {
    for (auto [keepsCloud, isInCloud] : {std::pair{false, false}, {true, false}, {true, true}}) {
        std::string tablet =
            std::string("tablet") + (keepsCloud ? " left behind" : "") + (isInCloud ? " later" : "");
        SCOPED_TRACE(tablet);
        ArriveWith(tablet, 5);
        ASSERT_TRUE(PrepareAttempt(1, 4, 1));
        TheStage().Open("Donut");
        play.Advance(8s);
        if (!isInCloud) PlayElsewhere(tablet);
        int gems = GameConstan.GetGem();
        IAPControler::Instance();
        TheProductStore()->onPurchase({tablet, "gems_125"});
        EXPECT_EQ(GameConstan.GetGem(), gems + 140);
        if (isInCloud) play.Advance(6s), PlayElsewhere(tablet);
        UserDataUtils::SetInt("PlayerCoins", 77);
        ASSERT_TRUE(session.WaitFor("other-device-ok"));
        play.Tap("other-device-ok");
        Choose(keepsCloud);
        ASSERT_TRUE(session.WaitFor("purchase-reward/button-collect"));
        play.Advance(2s);
        EXPECT_EQ(play.Find("purchase-reward/tile-2")->Find("number")->Get<Text>()->VisibleText(), "140");
        play.Tap("purchase-reward/button-collect");
        play.Advance(6s);
        EXPECT_EQ(GameConstan.GetGem(), (keepsCloud && !isInCloud ? 0 : gems) + 140);
    }
}

TEST_F(Choice, APurchaseArrivingWhileTheChosenGameLoadsIsAddedToIt) {
    ArriveWith("tablet", 5);
    IAPControler::Instance();
    ASSERT_TRUE(play.AdvanceUntil(&ArePricesKnown, 10s));
    PlayElsewhere("tablet");
    UserDataUtils::SetInt("PlayerCoins", 77);
    ASSERT_TRUE(session.WaitFor("other-device-ok"));
    const int gems = GameConstan.GetGem();
    play.Tap("other-device-ok");
    ASSERT_TRUE(session.WaitFor("keep-cloud"));
    Keep("keep-cloud");
    ASSERT_TRUE(session.IsIn("Loading"));
    for (const char* transaction : {"first", "second", "second"})
        TheProductStore()->onPurchase({transaction, "gems_125"});
    ASSERT_TRUE(session.WaitFor("purchase-reward/button-collect"));
    EXPECT_EQ(GameConstan.GetGem(), gems + 140 + 140);
}

TEST_F(Choice, AGameClosedAtTheQuestionAsksAgainBeforeItsFirstScene) {
    for (int clears : {1, 0}) {  // whether to delete keys that the chosen game lacks
        SCOPED_TRACE(clears);
        const std::string tablet = "tablet " + std::to_string(clears);
        Take(tablet);
        Arrive(5);
        play.Advance(6s);
        Storage().SetInt("IS_NEED_CHOICE_SYNC", 1);
        Storage().SetString("SYNC_DATA_CLOUD",
                            R"({"MAX_LEVEL":"75-1","PlayerCoins":70,"PlayerGems1":0,"FirstInteraction":1})");
        Storage().SetInt("SYNC_DATA_CLOUD_DELKEY", clears);
        Storage().SetString("SYNC_LAST_TIME_CLOUD", Storage().GetString("SYNC_LAST_TIME"));
        PendingRewards bought;  // just before the game was closed
        Grant::Deliver(*FindProduct("gems_125"), tablet, bought);
        for (int start = 0; start < 2; ++start) {  // the first time, the game is closed again at the question
            Take(tablet);
            TheStage().Open("Loading");
            ASSERT_TRUE(session.IsIn("SyncData"));
            ASSERT_TRUE(session.WaitFor("keep-cloud"));
        }
        Keep("keep-cloud");
        TheStage().Step();
        Kill(tablet);  // after taking over the chosen game, before the restart
        TheStage().Open("Loading");
        ASSERT_TRUE(session.IsIn("Map2")) << "the chosen game is in world 2";
        EXPECT_EQ(GameConstan.GetCoin(), 70);
        EXPECT_EQ(GameConstan.GetGem(), 140) << "purchases move into the chosen game";
        EXPECT_EQ(LevelProgress::CurrentLevel(2), 5);
    }
}
