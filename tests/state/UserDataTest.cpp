// Tests how changes of stored values are queued for the game server, and how a save from the server replaces the
// local one.
#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "platform/storage/KeyValueStore.h"
#include "state/PlayerPrefsX.h"
#include "state/UserDataSyncTask.h"
#include "state/UserDataUtils.h"

using namespace UserDataUtils;  // its SetInt queues the value for the server, too; Storage().SetInt only stores it

namespace {
constexpr int KeepOldProgress = 0, DeleteOldProgress = 1;

class UserData : public testing::Test {
  protected:
    UserData() { Reset(); }
    ~UserData() override { Reset(); }
    static void Reset() {
        Storage().DeleteAll();
        UserDataSyncTask = {};
    }
    static std::string QueuedChanges() { return UserDataSyncTask.DataNeedSync.Serialize(); }
    static std::string Snapshot() { return UserDataSyncTask.GetAllDataSync().Serialize(); }
};

TEST_F(UserData, QueuesLatestValuesInOrderOfFirstChange) {
    EXPECT_FALSE(UserDataSyncTask.IsNeedSync());
    SetInt("PlayerCoins", 5);
    SetFloat("Speed", 3);
    SetString("Rate", "OK");
    SetInt("PlayerCoins", 7);
    SetString("Speed", "fast");
    EXPECT_EQ(QueuedChanges(), R"({"PlayerCoins":7,"Speed":"fast","Rate":"OK"})");
    SetFloat("Speed", 3);
    DeleteKey("Rate");
    EXPECT_EQ(QueuedChanges(), R"({"PlayerCoins":7,"Speed":3.0})");
    EXPECT_EQ(UserDataSyncTask.KeyNeedDelSync, std::vector<std::string>{"Rate"});
    // The type of each stored key: 0 is int, 1 float, 2 string.
    EXPECT_EQ(Storage().GetString("LIST_KEY_IN_GAME"), R"({"PlayerCoins":0,"Speed":1})");
}

TEST_F(UserData, SettingAKeyAgainCancelsItsDeletion) {
    DeleteKey("TimeHeartBar");
    DeleteKey("TimeHeartBar");
    EXPECT_TRUE(UserDataSyncTask.IsNeedSync());
    SetString("TimeHeartBar", "2026-03-01 18:05:09");
    EXPECT_TRUE(UserDataSyncTask.KeyNeedDelSync.empty());
}

// Device keys hold what belongs to this device, such as its login to the game server and its downloads.
TEST_F(UserData, DeviceKeysAreNotSynced) {
    const char* deviceKeys[]{"SYNC_USER_ID", "SYNC_DEVICE_ID", "dataName1.0.1",    "PATH_DATABASE2.0",
                             "VersionDB1.0", "BundleMap3",     "GR_BundleRes7_201"};
    for (const char* key : deviceKeys) SetString(key, "mine");
    EXPECT_EQ(QueuedChanges(), "{}");
    EXPECT_EQ(Snapshot(), "{}");
    EXPECT_TRUE(UserDataSyncTask.ForceUseDataFromServer(R"({"PATH_DATABASE2.0":"theirs","Levels1":4})",
                                                        DeleteOldProgress));
    for (const char* key : deviceKeys) EXPECT_EQ(Storage().GetString(key), "mine") << key;
    EXPECT_EQ(Storage().GetInt("Levels1"), 4);
}

TEST_F(UserData, SnapshotsContainExistingSyncedKeys) {
    SetInt("Meat_Up", 2);
    SetInt("Tutorial2", 1);
    SetFloat("Changed", 1.5f);
    SetInt("Changed", 4);
    Storage().SetInt("Plain", 1);  // written without UserDataUtils, so it is never synced
    Storage().DeleteKey("Tutorial2");
    EXPECT_EQ(Snapshot(), R"({"Changed":4,"Meat_Up":2})");
    Storage().DeleteAll();
    EXPECT_EQ(Snapshot(), "{}");
    SetInt("Meat_Up", 2);
    EXPECT_EQ(Snapshot(), R"({"Meat_Up":2})");
}

TEST_F(UserData, ToleratesDamagedAndOddlySpacedListsOfKeys) {
    for (const char* list : {"{\"Meat_Up\":0,", "[1]", "{ }", "{\"Meat_Up\":9}", "{\"Meat_Up\" : 0}\n"}) {
        Storage().SetString("LIST_KEY_IN_GAME", list);
        SetInt("Fish_Up", 2);
        SetString("Name", "x");
        Json keys = Json::Parse(Storage().GetString("LIST_KEY_IN_GAME"));
        EXPECT_EQ(keys["Fish_Up"].Int(-1), 0) << list;
        EXPECT_EQ(keys["Name"].Int(-1), 2) << list;
    }
}

TEST_F(UserData, AServerSaveReplacesProgressButNotSettings) {
    SetInt("SoundVol", 0);
    SetInt("OpenNotifi", 1);             // a setting, too, but the save below contains it
    SetString("GivenPurchases", "[1]");  // deleted, because each save has its own list of delivered purchases
    SetInt("Meat_Up", 3);
    SetString("SYNC_USERNAME", "77");
    ASSERT_TRUE(UserDataSyncTask.ForceUseDataFromServer(
        R"({"Money":100,"PlayerCoins":250,"Name":"x","Speed":1.5,"OpenNotifi":0,"Gone":null,"Odd":true})",
        DeleteOldProgress));
    EXPECT_EQ(QueuedChanges(),
              R"({"Money":100.0,"PlayerCoins":250,"Name":"x","Speed":1.5,"OpenNotifi":0,"Odd":"true"})");
    EXPECT_EQ(
        Snapshot(),
        R"({"Money":100.0,"Name":"x","Odd":"true","OpenNotifi":0,"PlayerCoins":250,"SoundVol":0,"Speed":1.5})");
    EXPECT_EQ(UserDataSyncTask.GetUserName(), "77");
    EXPECT_FALSE(Storage().HasKey("SYNC_DEVICE_ID"));  // a key that didn't exist must not appear with an empty value

    ASSERT_TRUE(UserDataSyncTask.ForceUseDataFromServer(R"({"PlayerCoins":10})", KeepOldProgress));
    EXPECT_EQ(Storage().GetString("Name"), "x");
}

TEST_F(UserData, InvalidSavesChangeNothing) {
    SetInt("PlayerCoins", 5);
    for (const char* save : {"[1]", "{\"PlayerCoins\":", "oops", R"({"PlayerCoins":9,"Levels1":3000000000})",
                             R"({"PlayerCoins":9,"Money":"much"})", R"({"PlayerCoins":9,"Speed":1e99})"}) {
        EXPECT_FALSE(UserDataSyncTask.ForceUseDataFromServer(save, DeleteOldProgress)) << save;
        EXPECT_EQ(Snapshot(), R"({"PlayerCoins":5})") << save;
    }
    for (const char* empty : {"", "null", "{}"}) {  // valid saves without values
        EXPECT_TRUE(UserDataSyncTask.ForceUseDataFromServer(empty, KeepOldProgress));
        EXPECT_EQ(Storage().GetInt("PlayerCoins"), 5);
    }
    EXPECT_TRUE(UserDataSyncTask.ForceUseDataFromServer("", DeleteOldProgress));
    EXPECT_FALSE(Storage().HasKey("PlayerCoins"));
}

TEST_F(UserData, DevicesWithoutAUsableIdGetAPermanentOne) {
    EXPECT_EQ(UserDataSyncTask.CreateNewDeviceID("a5"), "a5");
    EXPECT_FALSE(Storage().HasKey("SYNC_DEVICE_ID"));
    // Some devices have this placeholder instead of an id.
    std::string id = UserDataSyncTask.CreateNewDeviceID("AndroidDefault");
    EXPECT_EQ(id.size(), 7 + 36);  // "ANDROID" and a UUID
    EXPECT_EQ(UserDataSyncTask.GetDeviceID(), id);
    EXPECT_EQ(UserDataSyncTask.GetUserName(), id);
    EXPECT_EQ(UserDataSyncTask.GetLoginType(), "0");  // by device id
}

TEST_F(UserData, OnlyTheValueOneMeansTrue) {
    PlayerPrefsX::SetBool("MusicVol", true);
    EXPECT_TRUE(PlayerPrefsX::GetBool("MusicVol", false));
    Storage().SetInt("MusicVol", 2);
    EXPECT_FALSE(PlayerPrefsX::GetBool("MusicVol", true));
    EXPECT_TRUE(PlayerPrefsX::GetBool("SoundVol", true));
}
}  // namespace
