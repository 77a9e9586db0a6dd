#include <gtest/gtest.h>
#include <sqlite3.h>

#include <algorithm>
#include <filesystem>
#include <string>
#include <utility>
#include <vector>

#include "app/PendingRewards.h"
#include "app/PlayerLanguage.h"
#include "app/ProcessLoading.h"
#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/device/Settings.h"
#include "platform/net/HttpClient.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/text/Translations.h"
#include "social/TestServer.h"
#include "state/AppHooks.h"
#include "state/ConnectDB.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/NotificationCenter.h"
#include "state/UserDataUtils.h"
#include "support/Playthrough.h"
#include "support/ScopedEnvVar.h"
#include "support/ScriptedAds.h"
#include "support/TempFolder.h"

namespace {
// The first seconds of the program, for new and returning players.
class Start : public testing::Test {
  protected:
    ~Start() override { GameConstan = {}; }
    static void MarkAsPlayedBefore() {
        UserDataUtils::SetInt("FirstInteraction", 1);  // has accepted the privacy policy
        UserDataUtils::SetInt("Levels1", 2);           // the current level in world 1
    }
    // Makes the game read changed tables, as if they had been downloaded.
    void ChangeTables(const std::string& sql) {
        if (!exists(tables)) copy_file(TheDevice().AssetFolder() / GameConstan.dataLocal, tables);
        Storage().SetString(GameConstan.PATH_DATABASE + version, tables);
        sqlite3* database = nullptr;
        sqlite3_open(tables.c_str(), &database);
        EXPECT_EQ(sqlite3_exec(database, sql.c_str(), nullptr, nullptr, nullptr), SQLITE_OK);
        sqlite3_close(database);
    }
    static void OpenTitle() { TheStage().Open("Loading"); }
    bool WaitForScene(const std::string& scene) {
        return play.AdvanceUntil([&] { return TheStage().SceneName() == scene; }, 6s);
    }
    Playthrough play{{}};
    std::string version = TheDevice().AppVersion();
    TempFolder folder;
    std::filesystem::path tables = folder / "changed.db";
};
}  // namespace

TEST_F(Start, ANewPlayerAgreesAndStartsInTheFirstLevel) {
    const int& requests = LocalServer()->requestCount;
    const int requestsBefore = requests;
    const auto& adRequests = ScriptedAds::Install()->loadTimes;
    OpenTitle();
    play.Advance(3s);
    EXPECT_FALSE(ProcessLoading::IsLoading()) << "the title should wait for the player's consent";
    NotificationCenter.PostNotification("NetworkStatus", Json::Object{{"online", true}});
    play.Advance(20s);
    EXPECT_EQ(requests, requestsBefore) << "the game server should learn nothing before the player's consent";
    EXPECT_TRUE(adRequests.empty()) << "nor should the ad network";
    std::string opened;
    TheDevice().fakeBrowser = [&](const std::string& address) { opened = address; };
    play.Tap("privacy-link");
    TheDevice().fakeBrowser = nullptr;
    EXPECT_TRUE(opened.ends_with("/privacy.html")) << opened;

    play.Tap("button-accept");
    EXPECT_TRUE(WaitForScene("Donut"));
    EXPECT_GT(requests, requestsBefore);
    EXPECT_FALSE(adRequests.empty());
    EXPECT_EQ(GameSetting.Num_Levels, 1);
    EXPECT_GT(GameSetting.Max_Cus, 0) << "the level should have guests";
    EXPECT_NE(GameSetting.strVersion, "") << "the analytics need the version from the first level on";

    GameSetting = {};
    OpenTitle();  // the program was closed in the middle of the first level
    EXPECT_TRUE(WaitForScene("Donut")) << "the player should have to agree only once";
}

// They have never seen the privacy policy.
TEST_F(Start, PlayersOfTheFirstEditionGetAdsAndCloudSavesAtOnce) {
    Storage().SetInt("Levels", 20);  // only the first edition stored this
    const int requestsBefore = LocalServer()->requestCount;
    const auto& adRequests = ScriptedAds::Install()->loadTimes;
    OpenTitle();
    EXPECT_TRUE(WaitForScene("Donut"));
    EXPECT_GT(LocalServer()->requestCount, requestsBefore);
    EXPECT_FALSE(adRequests.empty());
}

TEST_F(Start, OpensTheMapIfTheFirstLevelIsMissing) {
    Storage().SetInt("FirstInteraction", 1);  // has accepted the privacy policy, but won no level
    ChangeTables("delete from GamePlay11");   // the levels of restaurant 1, for the first star
    OpenTitle();
    ASSERT_TRUE(WaitForScene("Map1"));
    play.Advance(3s);
    play.Tap("level-1");
    EXPECT_TRUE(play.IsShown("note")) << "a tooltip should say that the level cannot be played";
    TakeLoggedErrors();  // about the missing level
}

TEST_F(Start, APlayerWhoHasWonALevelStartsOnTheMap) {
    MarkAsPlayedBefore();
    OpenTitle();
    EXPECT_TRUE(WaitForScene("Map1"));
}

TEST_F(Start, GivesWhatWasPendingWhenTheGameWasKilled) {
    MarkAsPlayedBefore();
    PendingRewards bought;
    bought.Add({.gems = 140, .reason = "BUY_IAP"});
    const int gems = GameConstan.GetGem();
    OpenTitle();
    ASSERT_TRUE(WaitForScene("Map1"));
    EXPECT_EQ(GameConstan.GetGem(), gems + 140);
}

TEST_F(Start, AnOrdinaryDeviceIsNotReportedAsATestDevice) {
    MarkAsPlayedBefore();
    std::vector<std::string> properties;
    auto previousHook = std::exchange(AppHooks.SetUserProperty, {});
    AppHooks.SetUserProperty = [&](const std::string& name, const std::string& value) {
        properties.push_back(name + "=" + value);
    };
    OpenTitle();
    EXPECT_TRUE(WaitForScene("Map1"));
    EXPECT_EQ(std::ranges::count(properties, "IS_DEBUB_USER=0"), 1);  // misspelt in the game, too
    AppHooks.SetUserProperty = previousHook;
}

TEST_F(Start, TestersCanSkipLevels) {
    MarkAsPlayedBefore();
    ChangeTables("insert into TestButton values ('" + TheDevice().Id() + "', 1, 30)");
    const Settings settingsBefore = TheSettings();  // a test device turns on testerTools
    OpenTitle();
    ASSERT_TRUE(play.AdvanceUntil([&] { return play.IsShown("unlock"); }, 3s));
    play.Tap("unlock");
    EXPECT_TRUE(WaitForScene("Map1"));
    EXPECT_EQ(Storage().GetInt("Levels1"), 30);
    TheSettings() = settingsBefore;
}

TEST_F(Start, OnlyMandatoryUpdatesBlockTheGame) {
    MarkAsPlayedBefore();
    ChangeTables("update Version set c1 = '9.0', c5 = 'ON'");  // announces version 9.0 of the game
    OpenTitle();
    play.Advance(1s);
    play.Tap("button-2");  // "later"
    EXPECT_TRUE(WaitForScene("Map1"));

    ChangeTables("update Version set c4 = 'YES'");  // now the update is mandatory
    OpenTitle();
    play.Advance(1s);
    EXPECT_FALSE(play.IsShown("button-2"));
    std::string opened;
    TheDevice().fakeBrowser = [&](const std::string& address) { opened = address; };
    play.Tap("button-1");
    TheDevice().fakeBrowser = nullptr;
    EXPECT_TRUE(opened.ends_with("/store.html")) << opened;
    EXPECT_FALSE(WaitForScene("Map1"));
}

TEST_F(Start, PlayersAreThankedForAnUpdateOnce) {
    MarkAsPlayedBefore();
    Storage().SetString("ThanksVersion", "0.9");  // the last version that the player was thanked for
    OpenTitle();
    play.Advance(1s);
    play.Tap("button-1");  // collects 500 coins
    play.Tap("button-1");  // must not give the coins again
    EXPECT_EQ(GameConstan.GetCoin(), 500);
    EXPECT_TRUE(WaitForScene("Map1"));
    // What the game has stored now, and what a newer version on another device may store.
    for (const std::string& thankedFor : {Storage().GetString("ThanksVersion"), std::string("9.0")}) {
        Storage().SetString("ThanksVersion", thankedFor);
        OpenTitle();
        EXPECT_TRUE(WaitForScene("Map1")) << thankedFor;
        EXPECT_EQ(GameConstan.GetCoin(), 500);
    }
}

TEST_F(Start, OffersToRetryIfTheTablesAreMissing) {
    MarkAsPlayedBefore();
    GameConstan.dataLocal = "none.db";
    Http().offline = true;  // otherwise the game would download them
    OpenTitle();
    play.Advance(1s);
    Http().offline = false;
    EXPECT_TRUE(play.IsShown("message-ok"));
    TakeLoggedErrors();  // about the missing tables
    GameConstan = {};
    play.Tap("message-ok");
    EXPECT_TRUE(WaitForScene("Map1"));
}

TEST_F(Start, DownloadedTablesMayBeIncomplete) {
    MarkAsPlayedBefore();
    ChangeTables("drop table Language; drop table Version; drop table ThanksUpdate; drop table TestButton");
    OpenTitle();
    EXPECT_TRUE(WaitForScene("Map1"));
    TakeLoggedErrors();  // about the missing tables
}

TEST_F(Start, UsesTheLanguageOfTheDeviceIfAvailable) {
    MarkAsPlayedBefore();
    ScopedEnvVar deviceLanguage{"LANG", "fr_FR.UTF-8"};
    OpenTitle();
    play.Advance(0.5s);
    EXPECT_EQ(Texts().CurrentLanguage(), "French");
    ChangeTables("update Language set french = 0");  // French is no longer offered
    OpenTitle();
    play.Advance(0.5s);
    EXPECT_EQ(Texts().CurrentLanguage(), "ENGLISH");  // the fallback
    SetLanguage("German");                            // the player's choice
    EXPECT_EQ(Storage().GetString("SetCurrentLanguage"), "German");
    OpenTitle();
    play.Advance(0.5s);
    EXPECT_EQ(Texts().CurrentLanguage(), "German");
}

TEST_F(Start, AChosenCloudSaveReplacesTheLocalOne) {
    MarkAsPlayedBefore();
    OpenTitle();
    play.Advance(0.02s);  // enough to open the title screen, but not the map
    // MAX_LEVEL is "level-star". Its level is counted through all worlds, and the first world has 70.
    Storage().SetString("SYNC_DATA_CLOUD", R"({"MAX_LEVEL": "75-1", "PlayerCoins": 70})");
    NotificationCenter.PostNotification("OnChoiceAProgressDevice");  // chooses the cloud save
    EXPECT_EQ(Storage().GetInt("Levels1"), 70);
    EXPECT_EQ(Storage().GetInt("Levels2"), 5);
    EXPECT_EQ(Storage().GetString("UnlockWorld2"), "ok");
    EXPECT_EQ(GameConstan.GetCoin(), 70);
    EXPECT_FALSE(Storage().HasKey("SYNC_DATA_CLOUD"));
}
