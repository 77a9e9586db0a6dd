// If a player has made progress on two devices independently, the game asks which saved game to keep.
// UserDataUtils::SetInt stores a value and queues it for the next sync; Storage().SetInt only stores it.
// The game syncs every 5 seconds, so most tests wait a little longer before they check the server.
// IAPControler::Instance() connects the game to the store.
#include <gtest/gtest.h>

#include <filesystem>
#include <string>
#include <utility>

#include "app/AudioManage.h"
#include "app/Boosters.h"
#include "app/LevelSetup.h"
#include "level/UIGamePlayHandle.h"
#include "platform/net/HttpClient.h"
#include "platform/widgets/Input.h"
#include "platform/widgets/Text.h"
#include "shop/IAPControler.h"
#include "shop/LoadingIAP.h"
#include "shop/Purchases.h"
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
#include "support/RunningLevel.h"
#include "support/SaveScreenshot.h"
#include "support/SkipMapTutorials.h"

namespace {
constexpr int PackGems = 140;  // in the pack "gems_125", with its bonus
constexpr int LoginGems = 10;  // the gift for the first login

struct Choice : Devices {
    ~Choice() override {
        TheSocialNetwork() = nullptr;
        Http().offline = false;
    }

    // Starts the game on the current device for a player who has reached this level.
    void Start(int level) {
        UserDataUtils::SetInt("FirstInteraction", 1);  // has accepted the privacy policy
        UserDataUtils::SetInt("Levels1", level);
        SkipMapTutorials();
        UserDataUtils::SetString("MAX_LEVEL", std::to_string(level) + "-1");
        UserDataUtils::SetString("TimeLogin", play.now.ToString());  // today's gift has been taken
        TheStage().Open("Loading");
        EXPECT_TRUE(session.WaitForScene("Map1"));
        play.Advance(1s);
    }
    void StartOn(const std::string& device, int currentLevel) {  // the device's name is also the username
        SwitchTo(device);
        Storage().SetString("SYNC_USERNAME", device);
        Start(currentLevel);
        play.Advance(6s);
    }
    void LogIn(const char* player) {  // "player-2": the second player on the login screen
        OpenPopup("friends-login");
        ASSERT_TRUE(session.WaitFor("friends-login/popup/button-login"));
        SaveScreenshot("login");
        play.Tap("friends-login/popup/button-login");
        ASSERT_TRUE(session.WaitFor("test-login/popup/button-login"));
        play.Tap(player);
        SaveScreenshot("login-player");
        play.Tap("test-login/popup/button-login");
        EXPECT_TRUE(play.AdvanceUntil(&LoadingIAP::IsShown, 1s)) << "the login should show a progress bar";
    }
    std::string ServerProgressOf(const std::string& player) {
        return server.Players().SavedGameJson(server.Players().FindByName(player)->id);
    }
    void Buy(const std::string& transactionId) {
        IAPControler::Instance();
        TheProductStore()->onPurchase({transactionId, "gems_125"});
        ASSERT_TRUE(session.WaitFor("purchase-reward/button-collect"));
        play.Advance(2s);
        play.Tap("purchase-reward/button-collect");
        play.Advance(10s);
        EXPECT_EQ(ServerProgress(), LocalProgress());
    }
    // Plays on this device and on the phone, until the game on this device shows a notice about the phone.
    // This device then has 77 coins.
    void WaitForNoticeOfOtherDevice(const std::string& device) {
        StartOn(device, 5);
        PlayOnPhone(device);
        UserDataUtils::SetInt("PlayerCoins", 77);
        ASSERT_TRUE(session.WaitFor("other-device-ok"));
    }
    // Syncs progress from the player's phone: 1 coin, and the best level with its star. Returns the server's
    // progress afterwards.
    std::string PlayOnPhone(const std::string& username, const char* bestLevel = "12-1") {
        auto player = server.Players().FindByName(username);
        player->lastDevice = "phone";
        server.Players().Write(*player, Json::Object{{"PlayerCoins", 1}, {"MAX_LEVEL", bestLevel}}, {},
                               /*replaceAll=*/false);
        return ServerProgressOf(username);
    }
    void ReturnTo(const char* device) {  // on the next day
        SwitchTo(device);
        Storage().SetString("SYNC_USERNAME", "noah");  // the same player on all devices
        play.now = play.now + 86400;
        TheStage().Open("Loading");
        play.Advance(10s);
        if (play.IsShown("other-device-ok")) play.Tap("other-device-ok");
        play.Advance(10s);
    }
    static void ReachLevel(int level) {
        UserDataUtils::SetInt("Levels1", level);
        UserDataUtils::SetString("MAX_LEVEL", std::to_string(level) + "-1");
    }
    void ShareSave(int level) {  // the phone adopts the save of the tablet, which has reached this level
        for (auto [device, reached] : {std::pair{"tablet", level}, {"phone", 2}}) {
            SwitchTo(device);
            UserDataUtils::SetInt("FirstInteraction", 1);
            ReachLevel(reached);
            play.Advance(6s);
            ReturnTo(device);
        }
        ASSERT_TRUE(session.WaitFor("keep-cloud"));
        ChooseSave("keep-cloud");
        play.Advance(10s);
    }
    void ChooseSave(const char* button) {
        const std::string card = std::string(button) == "keep-cloud" ? "cloud" : "device",
                          level = play.Find(card + "/level")->Get<Text>()->PlainText();  // such as "Level 9-1"
        play.Tap(button);
        ASSERT_TRUE(session.WaitFor("message-yes"));
        const std::string question = play.Find("message-text")->Get<Text>()->PlainText();
        EXPECT_NE(question.find(level.substr(level.find(' '))), question.npos) << question;
        SaveScreenshot("confirmation");
        play.Tap("message-yes");
    }
    // Chooses between the local save with 77 coins and the one from the phone, and checks the result.
    void ChooseAndCheck(bool keepsCloud) {
        ASSERT_TRUE(session.WaitForScene("SyncData"));
        ASSERT_TRUE(session.WaitFor("keep-device"));
        ChooseSave(keepsCloud ? "keep-cloud" : "keep-device");
        ASSERT_TRUE(session.WaitForScene("Map1"));
        EXPECT_EQ(GameConstan.GetCoin(), keepsCloud ? 1 : 77);
        EXPECT_EQ(LevelProgress::CurrentLevel(1) == 12, keepsCloud);
    }
    PlaySession session{play};
};
}  // namespace

TEST_F(Choice, LoggingInOnASecondDeviceAsksWhichSaveToKeep) {
    UseTestFriends();
    SwitchTo("tablet");
    Start(9);
    int gems = GameConstan.GetGem();
    LogIn("player-2");
    play.Advance(8s);
    EXPECT_EQ(GameConstan.GetGem(), gems + LoginGems);
    EXPECT_EQ(ServerProgress(), LocalProgress());

    for (bool keepsCloud : {true, false}) {
        SCOPED_TRACE(keepsCloud ? "choosing the cloud" : "choosing the device");
        SwitchTo(keepsCloud ? "phone" : "laptop");
        Start(4);
        IAPControler::Instance();
        EXPECT_TRUE(play.AdvanceUntil(&ArePricesKnown, 10s));
        UserDataUtils::SetInt("PlayerCoins", 77);
        gems = GameConstan.GetGem();
        LogIn("player-2");
        ASSERT_TRUE(session.WaitForScene("SyncData"));
        ASSERT_TRUE(session.WaitFor("keep-cloud"));
        SaveScreenshot("choice");
        for (auto [part, text] : {std::pair{"device/level", "Level 4-1"},
                                  {"device/coins", "77"},
                                  {"cloud/level", "Level 9-1"},
                                  {"cloud/coins", "0"}})
            EXPECT_EQ(play.Find(part)->Get<Text>()->PlainText(), text) << part;
        ChooseSave(keepsCloud ? "keep-cloud" : "keep-device");
        ASSERT_TRUE(session.WaitForScene("Map1"));
        play.Advance(8s);
        EXPECT_EQ(LevelProgress::CurrentLevel(1), keepsCloud ? 9 : 4);
        EXPECT_EQ(GameConstan.GetGem(), keepsCloud ? LoginGems : gems + LoginGems)
            << "each save should get the login gift once";
        EXPECT_FALSE(UserDataSyncBehavior::IsServerSaveOffered());
        EXPECT_EQ(ServerProgress(), LocalProgress());
        EXPECT_TRUE(ArePricesKnown()) << "the prices should still be known after the choice";
    }
}

TEST_F(Choice, TheChosenSaveGetsThePurchasesOfBoth) {
    UseTestFriends();
    for (auto [keepsCloud, player] : {std::pair{true, "player-2"}, {false, "player-3"}}) {
        const std::string name = player;
        SCOPED_TRACE(name);
        SwitchTo("tablet of " + name);
        Start(9);
        LogIn(player);
        play.Advance(8s);
        Buy(name + " 1");
        SwitchTo("phone of " + name);
        Start(4);
        Buy(name + " 2");
        LogIn(player);
        ASSERT_TRUE(session.WaitFor("keep-cloud"));
        Storage().DeleteKey("NoAds");  // the purchase from the other device should set it again
        ChooseSave(keepsCloud ? "keep-cloud" : "keep-device");
        ASSERT_TRUE(session.WaitForScene("Map1"));
        ASSERT_TRUE(session.WaitFor("purchase-reward/button-collect"));
        EXPECT_TRUE(Storage().HasKey("NoAds")) << "any purchase should end the ads between levels";
        play.Advance(8s);
        EXPECT_EQ(GameConstan.GetGem(), 2 * PackGems + LoginGems);
        EXPECT_EQ(ServerProgress(), LocalProgress());
    }
}

// The phone syncs again right after the choice. In the first case it has reached a new level.
TEST_F(Choice, CarriedOverPurchasesCauseNoSecondChoice) {
    for (const char* bestLevel : {"14-1", "12-1"}) {
        SCOPED_TRACE(bestLevel);
        const std::string tablet = std::string("tablet ") + bestLevel;
        StartOn(tablet, 5);
        PlayOnPhone(tablet);
        PendingRewards purchase;
        Purchases::Deliver(*FindProduct("gems_125"), /*transaction=*/tablet, purchase);
        purchase.Grant();
        ASSERT_TRUE(session.WaitFor("other-device-ok"));
        play.Tap("other-device-ok");
        ASSERT_TRUE(session.WaitFor("keep-cloud"));
        ChooseSave("keep-cloud");
        PlayOnPhone(tablet, bestLevel);
        ASSERT_TRUE(session.WaitForScene("Map1")) << "the player should not be asked again";
        play.Advance(8s);
        EXPECT_EQ(GameConstan.GetGem(), PackGems);
        EXPECT_EQ(Storage().GetString("MAX_LEVEL"), bestLevel);
        EXPECT_TRUE(play.IsShown("purchase-reward/button-collect"));
        EXPECT_EQ(ServerProgress(), LocalProgress());
    }
}

// Besides gems, the login gift contains 30 minutes of unlimited hearts. If hearts are already unlimited, the old
// period starts again at its full length. The 30 minutes are added only to a period shorter than that.
TEST_F(Choice, TheLoginGiftExtendsUnlimitedHearts) {
    for (auto [oldPeriod, newPeriod] : {std::pair{0, 30}, {20, 50}, {45, 45}}) {  // in minutes
        SwitchTo(std::to_string(oldPeriod));
        if (oldPeriod) AddTimeInfinity(oldPeriod);
        play.now = play.now + 300;  // 5 minutes of the old period are over
        PendingRewards gift;
        MyFacebookUtil::AddLoginGift(gift);
        gift.Grant();
        EXPECT_EQ(UnlimitedHeartSecondsLeft(), newPeriod * 60) << "after a period of " << oldPeriod << " minutes";
    }
}

// A player who only wanted the login gift must not lose any progress.
TEST_F(Choice, ALoginThatFindsAnotherSaveCanBeUndone) {
    UseTestFriends();
    SwitchTo("tablet");
    Start(9);
    LogIn("player-2");
    play.Advance(8s);
    SwitchTo("phone");
    Start(4);
    play.Advance(6s);
    int gems = GameConstan.GetGem();
    LogIn("player-2");
    ASSERT_TRUE(session.WaitForScene("SyncData"));
    ASSERT_TRUE(session.WaitFor("keep-cloud"));
    const std::string text = play.Find<Text>("choice-text")->PlainText();
    EXPECT_NE(text.find("Noah"), text.npos) << "the player should read whose game is in the cloud: " << text;
    play.Tap("keep-cloud");
    ASSERT_TRUE(session.WaitFor("message-no"));
    TheInput().Press(Input::Key::Back);
    play.Advance(1s);
    play.Tap("cloud-choice/button-close");
    ASSERT_TRUE(session.WaitForScene("Map1"));
    play.Advance(20s);
    EXPECT_EQ(LevelProgress::CurrentLevel(1), 4);
    EXPECT_EQ(GameConstan.GetGem(), gems);
    EXPECT_FALSE(MyFacebookUtil::IsLoginFB() || UserDataSyncBehavior::IsServerSaveOffered());
    EXPECT_EQ(ServerProgress(), LocalProgress()) << "both sides should be as before the login";
    EXPECT_TRUE(HeartMail::Instance()->Messages().empty())
        << "the inbox of the other account should not be shown";
    EXPECT_FALSE(play.IsShown("friends-note"));
}

// The player uses two devices alternately. After the first choice, both have the same progress.
TEST_F(Choice, ThePlayerIsNotAskedIfNothingCanBeLost) {
    ShareSave(4);
    for (int level : {4, 5, 6}) {
        for (const char* device : {"tablet", "phone", "tablet", "phone"}) {
            ReturnTo(device);
            EXPECT_FALSE(play.IsShown("keep-cloud")) << device;
            EXPECT_EQ(LevelProgress::CurrentLevel(1), level) << device;
        }
        ReachLevel(level + 1);
        play.Advance(6s);
    }
}

// The player uses one device offline, as on a train. Values that the other device changes by itself (dates, counts,
// refilled hearts) don't count as progress, but a single gem won there does.
TEST_F(Choice, AsksOnlyIfBothDevicesHaveNewProgress) {
    ShareSave(24);
    for (bool bothPlayed : {false, true}) {
        SCOPED_TRACE(bothPlayed ? "progress on both devices" : "progress on the tablet");
        ReturnTo("tablet");
        Http().offline = true;
        GameConstan.SetGem(GameConstan.GetGem() + 2);
        GameConstan.SetHeart(1);
        const int gems = GameConstan.GetGem();
        Storage().Flush();
        Http().offline = false;
        for (int start : {1, 2, 3}) {
            ReturnTo("phone");
            EXPECT_FALSE(UserDataSyncBehavior::IsServerSaveOffered()) << start;
        }
        if (bothPlayed) GameConstan.SetGem(GameConstan.GetGem() + 1);
        play.Advance(6s);
        ReturnTo("tablet");
        EXPECT_EQ(play.IsShown("keep-cloud"), bothPlayed);
        EXPECT_EQ(GameConstan.GetGem(), gems);
        EXPECT_EQ(ServerProgress() == LocalProgress(), !bothPlayed);
    }
}

// Cards that newer tables give for a star already won cause none either, because every device awards them. The same goes
// for the awards that are completed after all stars.
TEST_F(Choice, OpeningScreensAndMutingCauseNoChoice) {
    ShareSave(24);                              // ends on the phone
    UserDataUtils::SetInt("RankLevel_2_3", 1);  // this star brings a card, which comes when a map opens
    UserDataUtils::SetInt("ThankedForAllStars", 1);
    play.Advance(6s);
    Http().offline = true;
    TheStage().Open("Map1");
    play.Advance(1s);
    EXPECT_EQ(LevelProgress::CardCount(), 1);
    AudioManage::SettingMusic(false);
    UserDataUtils::SetString("Res7_Food1", "OK");  // as when the restaurant introduces this food
    OpenPopup("upgrade");
    play.Advance(3s);
    Storage().Flush();
    Http().offline = false;
    ReturnTo("tablet");
    GameConstan.SetGem(GameConstan.GetGem() + 2);
    play.Advance(6s);
    ReturnTo("phone");
    EXPECT_FALSE(play.IsShown("keep-cloud"));
}

TEST_F(Choice, CoinsWonDuringTheNoticeAreNotDiscarded) {
    for (bool wins : {false, true}) {
        std::string tablet = wins ? "tablet of a winner" : "tablet";
        SCOPED_TRACE(tablet);
        StartOn(tablet, 5);
        PlayOnPhone(tablet);
        UserDataUtils::SetInt("OpenOffer", 1);  // the map doesn't open the limited offer
        ASSERT_TRUE(session.WaitFor("other-device-ok"));
        if (wins) UserDataUtils::SetInt("PlayerCoins", 77);
        play.Advance(1s);
        play.Tap(Vec2{-573, 110});  // beside the notice
        play.Advance(1s);
        EXPECT_TRUE(play.IsShown("other-device-ok"))
            << "a tap beside the notice, meant for the map, should not close it";
        play.Tap("other-device-ok");
        if (wins) {
            ChooseAndCheck(/*keepsCloud=*/false);
        } else {
            ASSERT_TRUE(play.AdvanceUntil([] { return GameConstan.GetCoin() == 1; }, 20s));
        }
    }
}

// The player closed the game without choosing and went on with the phone.
TEST_F(Choice, TheCloudCardShowsTheLatestProgressIfOnline) {
    for (auto [isOnline, keepsCloud] : {std::pair{true, true}, {true, false}, {false, true}}) {
        const std::string tablet =
            std::string("tablet") + (isOnline ? " online" : "") + (keepsCloud ? " choosing the cloud" : "");
        SCOPED_TRACE(tablet);
        WaitForNoticeOfOtherDevice(tablet);
        Storage().Flush();
        KillAndRestart(tablet);
        PlayOnPhone(tablet, "14-1");
        Http().offline = !isOnline;
        TheStage().Open("Loading");
        ASSERT_TRUE(session.WaitFor("keep-cloud"));
        EXPECT_EQ(play.Find("cloud/level")->Get<Text>()->PlainText(), isOnline ? "Level 14-1" : "Level 12-1");
        ChooseSave(keepsCloud ? "keep-cloud" : "keep-device");
        ASSERT_TRUE(session.WaitForScene("Map1"));
        Http().offline = false;
        play.Advance(20s);
        EXPECT_EQ(UserDataSyncBehavior::IsServerSaveOffered() || play.IsShown("other-device-ok"), !isOnline)
            << "progress that the player hasn't seen should not be discarded";
        EXPECT_EQ(ServerProgress() == LocalProgress(), isOnline);
    }
}

// The title waits up to 3 seconds for the server. If that isn't enough, the first level tells the player.
TEST_F(Choice, ANewPlayerWhomTheServerKnowsIsOfferedTheirSave) {
    SwitchTo("tablet");
    Start(9);
    play.Advance(6s);
    for (bool isServerSlow : {false, true}) {
        SCOPED_TRACE(isServerSlow ? "answers during the first level" : "answers after 2 seconds");
        Storage().DeleteAll();  // but not the device's id, which is in a file of its own
        TheStage().Open("Loading");
        ASSERT_TRUE(session.WaitFor("button-accept"));
        server.SetPaused(true);
        play.Tap("button-accept");
        play.Advance(isServerSlow ? 12s : 2s);
        server.SetPaused(false);
        if (isServerSlow) {
            play.Advance(1s);
            FollowTutorial(play);
            ASSERT_TRUE(session.WaitFor("other-device-ok"));
            play.Tap("other-device-ok");
        }
        ASSERT_TRUE(session.WaitFor("keep-cloud"));
        ChooseSave("keep-cloud");
        ASSERT_TRUE(session.WaitForScene("Map1"));
        EXPECT_EQ(Storage().GetInt("Levels1"), 9);
        play.Advance(6s);
    }
}

TEST_F(Choice, TheLoginGiftSurvivesAKill) {
    UseTestFriends();
    SwitchTo("tablet");
    Start(9);
    int gems = GameConstan.GetGem();
    LogIn("player-2");
    Storage().Flush();
    KillAndRestart("tablet");
    for (int start : {1, 2}) {
        SCOPED_TRACE(start);
        Start(9);
        EXPECT_EQ(GameConstan.GetGem(), gems + LoginGems);
    }
}

TEST_F(Choice, LeavingALevelForTheChoiceCostsNoHeartAndNoBooster) {
    constexpr int DoubleCoins = 3, Speed = 4, Patience = 5, FastCooking = 6, MoreGuests = 7;
    auto countBoosters = [] {
        std::vector<int> counts;
        for (int booster : {DoubleCoins, Speed, Patience, FastCooking, MoreGuests})
            counts.push_back(GetBooster(booster).Count());
        return counts;
    };
    for (auto [inTutorial, keepsCloud] : {std::pair{false, false}, {false, true}, {true, false}, {true, true}}) {
        std::string tablet = std::string("tablet") + (inTutorial ? " in a tutorial" : "") +
                             (keepsCloud ? " choosing the cloud" : "");
        SCOPED_TRACE(tablet);
        StartOn(tablet, inTutorial ? 2 : 5);
        const std::vector<int> boosterCounts = countBoosters();
        ASSERT_TRUE(LoadLevel(/*restaurant=*/1, inTutorial ? 2 : 4, /*rank=*/1));
        GameSetting.DoubleCoins() = true;
        for (int booster : {Speed, Patience, FastCooking})
            Storage().SetString(GetBooster(booster).introducedKey, "Ok");
        TheStage().Open("Donut");
        if (inTutorial) {
            ASSERT_TRUE(play.AdvanceUntil([] { return GameSetting.isInTutorial; }, 20s));
        } else {
            play.Advance(9s);  // until a guest is waiting
            for (const char* button : {"booster-1", "booster-2", "booster-3"}) play.Tap(button);
            MissGoal();
            ASSERT_TRUE(session.WaitFor("more-customers"));
            play.Advance(2s);
            play.Tap("more-customers/popup/use");  // MoreGuests
            const std::vector<int> boosterCountsInLevel = countBoosters();
            for (size_t i = 0; i < boosterCounts.size(); ++i)
                EXPECT_LT(boosterCountsInLevel[i], boosterCounts[i]);
        }
        SetInBackground(true);
        const std::string progressFromPhone = PlayOnPhone(tablet);
        SetInBackground(false);
        UserDataUtils::SetInt("PlayerCoins", 77);
        play.Advance(7s);
        EXPECT_FALSE(play.IsShown("other-device-ok"))
            << "the notice should wait for the end of the tutorial or the pause";
        if (inTutorial) FollowTutorial(play);
        else play.Tap("button-resume");
        ASSERT_TRUE(session.WaitFor("other-device-ok"));
        SaveScreenshot("other-device");
        EXPECT_EQ(ServerProgressOf(tablet), progressFromPhone)
            << "the server's save should not be overwritten without asking";
        SetInBackground(true);
        EXPECT_EQ(GameConstan.GetHeart(), 5) << "closing the game at the notice should cost no heart";
        SetInBackground(false);
        play.Tap("other-device-ok");
        ChooseAndCheck(keepsCloud);
        play.Advance(8s);
        EXPECT_EQ(GameConstan.GetHeart(), 5);
        EXPECT_TRUE(keepsCloud || countBoosters() == boosterCounts);
        EXPECT_EQ(ServerProgress(), LocalProgress());
    }
}

TEST_F(Choice, ResultsAndPurchasesAreNotInterrupted) {
    for (bool buys : {true, false}) {
        const std::string tablet = buys ? "tablet of a buyer" : "tablet";
        SCOPED_TRACE(tablet);
        StartOn(tablet, 5);
        IAPControler::Instance();
        ASSERT_TRUE(play.AdvanceUntil(&ArePricesKnown, 10s));
        ASSERT_TRUE(LoadLevel(/*restaurant=*/1, /*level=*/4, /*rank=*/1));
        TheStage().Open("Donut");
        play.Advance(8s);
        if (buys) {
            GameSetting.Condition_Level = NoGuestLeavesRule;
            GameSetting.isHungry = true;  // a guest has left, so the level offers a second chance
            ASSERT_TRUE(session.WaitFor("second-chance/button-close"));
            ShopController::Open(TAB_IAP::GEM);
            ASSERT_TRUE(session.WaitFor("pack-3/buy"));
            play.Tap("pack-3/buy");
            ASSERT_TRUE(session.WaitFor("test-shop/buy"));
            play.Tap("test-shop/buy");
        } else {
            GameManage::Instance()->TestButton(1);  // wins
        }
        PlayOnPhone(tablet);
        UserDataUtils::SetInt("PlayerCoins", 77);
        UserDataSyncBehavior::Instance()->StopInvokeSyncData();
        UserDataSyncBehavior::Instance()->StartInvokeSyncData();  // syncs at once, not up to 5 seconds later
        const char* nextButton = buys ? "purchase-reward/button-collect" : "button-continue";
        EXPECT_TRUE(play.AdvanceUntil(
            [&] { return play.IsShown("other-device-ok") || play.IsShown(nextButton); }, 20s));
        play.Advance(3s);
        EXPECT_TRUE(UserDataSyncBehavior::IsServerSaveOffered());
        EXPECT_FALSE(play.IsShown("other-device-ok"));
        SaveScreenshot("uninterrupted");
        UIGamePlayHandle::Instance()->CheckBackMap();
        ASSERT_TRUE(session.WaitForScene("Map1"));
        EXPECT_TRUE(session.WaitFor("other-device-ok"));
    }
}

TEST_F(Choice, AChoiceMadeOfflineCounts) {
    for (bool keepsCloud : {false, true}) {
        std::string tablet = keepsCloud ? "tablet choosing the cloud" : "tablet";
        SCOPED_TRACE(tablet);
        WaitForNoticeOfOtherDevice(tablet);
        Http().offline = true;
        play.Tap("other-device-ok");
        ChooseAndCheck(keepsCloud);
        play.Advance(60s);
        UserDataUtils::SetInt("PlayerGems1", 40);
        Http().offline = false;
        play.Advance(20s);
        EXPECT_FALSE(UserDataSyncBehavior::IsServerSaveOffered()) << "the player should not be asked again";
        EXPECT_EQ(GameConstan.GetGem(), 40);
        EXPECT_EQ(ServerProgress(), LocalProgress());
    }
}

// The purchase is granted once, even if the save in the cloud already contains it.
TEST_F(Choice, UnshownPurchasesMoveToTheChosenSave) {
    for (auto [keepsCloud, isInCloud] : {std::pair{false, false}, {true, false}, {true, true}}) {
        std::string tablet = std::string("tablet") + (keepsCloud ? " choosing the cloud" : "") +
                             (isInCloud ? " already synced" : "");
        SCOPED_TRACE(tablet);
        StartOn(tablet, 5);
        ASSERT_TRUE(LoadLevel(/*restaurant=*/1, /*level=*/4, /*rank=*/1));
        TheStage().Open("Donut");
        play.Advance(8s);
        if (!isInCloud) PlayOnPhone(tablet);
        int gems = GameConstan.GetGem();
        IAPControler::Instance();
        TheProductStore()->onPurchase({/*transactionId=*/tablet, "gems_125"});
        EXPECT_EQ(GameConstan.GetGem(), gems + PackGems);
        if (isInCloud) {
            play.Advance(6s);
            PlayOnPhone(tablet);
        }
        UserDataUtils::SetInt("PlayerCoins", 77);
        ASSERT_TRUE(session.WaitFor("other-device-ok"));
        play.Tap("other-device-ok");
        ChooseAndCheck(keepsCloud);
        ASSERT_TRUE(session.WaitFor("purchase-reward/button-collect"));
        play.Advance(2s);
        EXPECT_EQ(play.Find("purchase-reward/tile-2")->Find("number")->Get<Text>()->PlainText(),
                  std::to_string(PackGems));
        play.Tap("purchase-reward/button-collect");
        play.Advance(6s);
        // Without the purchase. The cloud save has the tablet's gems only if the tablet has synced them.
        const int gemsInChosenSave = keepsCloud && !isInCloud ? 0 : gems;
        EXPECT_EQ(GameConstan.GetGem(), gemsInChosenSave + PackGems);
    }
}

TEST_F(Choice, PurchasesWhileTheChosenSaveLoadsAreAdded) {
    StartOn("tablet", 5);
    IAPControler::Instance();
    ASSERT_TRUE(play.AdvanceUntil(&ArePricesKnown, 10s));
    PlayOnPhone("tablet");
    UserDataUtils::SetInt("PlayerCoins", 77);
    ASSERT_TRUE(session.WaitFor("other-device-ok"));
    const int gems = GameConstan.GetGem();
    play.Tap("other-device-ok");
    ASSERT_TRUE(session.WaitFor("keep-cloud"));
    ChooseSave("keep-cloud");
    ASSERT_TRUE(session.WaitForScene("Loading"));
    for (const char* transactionId : {"first", "second", "second"})
        TheProductStore()->onPurchase({transactionId, "gems_125"});
    ASSERT_TRUE(session.WaitFor("purchase-reward/button-collect"));
    EXPECT_EQ(GameConstan.GetGem(), gems + 2 * PackGems) << "each transaction should count once";
}

TEST_F(Choice, AnUnansweredChoiceIsOfferedAgain) {
    for (int replacesAll : {1, 0}) {  // whether to delete keys that the chosen save lacks
        SCOPED_TRACE(replacesAll);
        const std::string tablet = "tablet " + std::to_string(replacesAll);
        SwitchTo(tablet);
        Start(5);
        play.Advance(6s);
        // The game was closed while it asked which save to keep.
        Storage().SetInt("IS_NEED_CHOICE_SYNC", 1);
        Storage().SetString("SYNC_DATA_CLOUD",
                            R"({"MAX_LEVEL":"75-1","PlayerCoins":70,"PlayerGems1":0,"FirstInteraction":1})");
        Storage().SetInt("SYNC_DATA_CLOUD_DELKEY", replacesAll);
        Storage().SetString("SYNC_LAST_TIME_CLOUD", Storage().GetString("SYNC_LAST_TIME"));
        PendingRewards purchase;  // made just before the game was closed
        Purchases::Deliver(*FindProduct("gems_125"), /*transaction=*/tablet, purchase);
        for (int start = 0; start < 2; ++start) {  // the first time, the game is closed again without a choice
            SwitchTo(tablet);
            TheStage().Open("Loading");
            ASSERT_TRUE(session.WaitForScene("SyncData"));
            ASSERT_TRUE(session.WaitFor("keep-cloud"));
        }
        ChooseSave("keep-cloud");
        TheStage().Step();
        KillAndRestart(tablet);  // after the chosen save was adopted, before the game has restarted
        TheStage().Open("Loading");
        ASSERT_TRUE(session.WaitForScene("Map2")) << "the chosen save should continue in world 2";
        EXPECT_EQ(GameConstan.GetCoin(), 70);
        EXPECT_EQ(GameConstan.GetGem(), PackGems) << "purchases should move to the chosen save";
        EXPECT_EQ(LevelProgress::CurrentLevel(2), 5);  // level 75, counted through all worlds
    }
}
