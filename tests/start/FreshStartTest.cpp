// Starts the game with packs and tables from a web host, which may be slow or fail.
#include <gtest/gtest.h>
#include <sqlite3.h>

#include <atomic>
#include <filesystem>
#include <optional>
#include <string>
#include <utility>

#include "app/Packs.h"
#include "platform/base/Files.h"
#include "platform/device/Device.h"
#include "platform/device/Settings.h"
#include "platform/draw/Picture.h"
#include "platform/net/Digest.h"
#include "platform/net/HttpClient.h"
#include "platform/storage/KeyValueStore.h"
#include "state/ConnectDB.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "support/Playthrough.h"
#include "support/TempFolder.h"
#include "support/WebServer.h"

namespace {
class FreshStart : public testing::Test {
  protected:
    FreshStart() {
        Packs::UseDownloaded();
        // The player has accepted the privacy policy, entered the second world and opened its first restaurant.
        for (const char* key : {"FirstInteraction", "Levels2", "UnlockRes4"}) Storage().SetInt(key, 1);
        Storage().SetInt("Levels1", 70);
        play.MarkDailyGiftTaken();
    }
    ~FreshStart() override {
        Http().offline = false;
        Packs::UseBuildOutput();
        std::filesystem::remove_all(TheDevice().DownloadFolder());
        std::filesystem::remove(TheDevice().DataFolder() / GameConstan.dataName);  // downloaded tables
        GameConstan = {};
    }
    bool WaitForScene(const std::string& scene) {
        return play.AwaitWeb([&] { return TheStage().SceneName() == scene; });
    }
    // Returns the shipped database, an SQLite file, with a different reward for completing a world.
    static std::string MakeNewerTables() {
        TempFolder folder;
        const auto changed = folder / "changed.db";
        copy_file(TheDevice().AssetFolder() / GameConstan.dataLocal, changed);
        sqlite3* database = nullptr;
        sqlite3_open(changed.c_str(), &database);
        const char* changeRewards = "update CompelteWorld set coins = 4711";  // the table's name is misspelt
        EXPECT_EQ(sqlite3_exec(database, changeRewards, nullptr, nullptr, nullptr), SQLITE_OK)
            << sqlite3_errmsg(database);
        sqlite3_close(database);
        return *ReadFile(changed);
    }
    // The version file, which the game requests as "SL_DBJson101". Downloaded tables count as incomplete unless they
    // are larger than `sizedb` bytes.
    static std::string VersionsWith(const std::string& tables) {
        return R"({"db": ")" + Sha256(tables) + R"(", "sizedb": "300000", "gemconvert": "30"})";
    }
    static std::string Ok(const std::string& body) { return WebServer::Response("200 OK", body); }
    static bool HasNewerTables() {
        ConnectDB.LoadRewardWorld(1);
        return GameSetting.World_RewardCoin == 4711;
    }
    Playthrough play{{}};  // opens no scene
};
}  // namespace

TEST_F(FreshStart, DownloadsThePlayersWorld) {
    Storage().SetInt("WorldMap", 2);
    TheStage().Open("Loading");
    bool isDownloadShown = false;
    ASSERT_TRUE(play.AwaitWeb([&] {
        isDownloadShown |= play.IsShown("download") && play.Find("download")->opacity > 0;
        return TheStage().SceneName() == "Map2";
    }));
    EXPECT_FALSE(isDownloadShown) << "a quick download should not show its popup";
    Http().offline = true;  // everything needed has been downloaded by now
    TheStage().Open("Loading");
    EXPECT_TRUE(WaitForScene("Map2"));
}

// The upgrade screen opens over a map. It shows pictures of a restaurant that the player may not have entered since
// the start.
TEST_F(FreshStart, KnowsThePicturesOfAllDownloadedPacks) {
    // A pack is unpacked into a folder that is named after a hash of its version, here "1".
    const auto folder = TheDevice().DownloadFolder() / "packs/cake" / Sha256("1").substr(0, 12) / "pictures";
    create_directories(folder);
    const char* pictures = R"({"pages": ["one.png"], "pictures": {
        "cake/of-this-test": {"page": 0, "at": [0, 0], "size": [9, 9], "anchor": [4, 4]}}})";
    ASSERT_TRUE(WriteFileAtomically(folder / "set.json", pictures));
    Storage().SetString("GR_BundleRes8", "1");  // the installed version
    EXPECT_FALSE(Picture::TryFind("cake/of-this-test"));
    TheStage().Open("Loading");
    ASSERT_TRUE(WaitForScene("Map1"));
    EXPECT_TRUE(Picture::TryFind("cake/of-this-test"));
}

TEST_F(FreshStart, OpensTheFirstWorldIfThePlayersOwnIsMissing) {
    WebServer silentHost([](const std::string&) { return ""; });  // hangs up without a response
    std::string realAddress = std::exchange(TheSettings().webAddress, silentHost.address);
    Storage().SetInt("WorldMap", 2);
    TheStage().Open("Loading");
    ASSERT_TRUE(play.AwaitWeb([&] { return play.IsShown("download/popup/loads/button-close"); }));
    play.Advance(2s);
    play.Tap("download/popup/loads/button-close");
    TheSettings().webAddress = realAddress;
    ASSERT_TRUE(WaitForScene("Map1"));
    EXPECT_EQ(Storage().GetInt("WorldMap"), 2) << "the next start should try to open this world again";

    std::filesystem::remove_all(TheDevice().DownloadFolder());
    Http().offline = true;
    TheStage().Open("Loading");
    ASSERT_TRUE(play.AdvanceUntil([&] { return play.IsShown("no-internet"); }, 5s));
    play.Advance(1s);
    play.Tap("no-internet/button-close");
    EXPECT_TRUE(WaitForScene("Map1"));
    EXPECT_EQ(Storage().GetInt("WorldMap"), 2) << "the next start should try to open this world again";
}

// The world's map is downloaded first, then the restaurant where the player continues. Here, that is the seafood
// restaurant, which the web host doesn't have.
TEST_F(FreshStart, WorldsOpenEvenIfTheirRestaurantIsMissing) {
    const std::filesystem::path folder = TheSettings().webAddress.substr(std::string("file://").size());
    WebServer host([&](const std::string& request) {
        const std::string path = request.substr(4, request.find_first_of(" ?", 4) - 4);  // after "GET "
        auto file = path.find("seafood") == path.npos ? ReadFile(folder / path.substr(1)) : std::nullopt;
        return file ? Ok(*file) : WebServer::Response("404 Not Found", "none");
    });
    std::string realAddress = std::exchange(TheSettings().webAddress, host.address);
    Storage().SetInt("WorldMap", 2);
    TheStage().Open("Loading");
    ASSERT_TRUE(play.AwaitWeb([&] { return play.IsShown("download-failed-no"); }));
    play.Advance(1s);
    play.Tap("download-failed-no");  // doesn't try again
    TheSettings().webAddress = realAddress;
    EXPECT_TRUE(WaitForScene("Map2"));
}

TEST_F(FreshStart, UsesNewerTablesOnlyIfTheyAreIntact) {
    const std::string intact = MakeNewerTables();
    std::string flipped = intact;
    flipped[flipped.size() / 2] ^= 1;
    const std::string versions = VersionsWith(intact);
    struct Case {
        const char* name;
        std::string versions, tables;
        bool areUsed;
        int gemConvert;  // coins per gem: 30 in the version file, 20 without one
    };
    for (const Case& testCase :
         {Case{"hangs up", "", "", false, 20},
          {"a login page", Ok("<html>"), Ok("<html>"), false, 20},
          {"one bit flipped", Ok(versions), Ok(flipped), false, 30},
          {"no such tables", Ok(versions), WebServer::Response("404 Not Found", intact), false, 30},
          {"intact", Ok(versions), Ok(intact), true, 30}}) {
        WebServer host([&](const std::string& request) {
            return request.find("SL_DBJson") != std::string::npos ? testCase.versions : testCase.tables;
        });
        std::string realAddress = std::exchange(TheSettings().webAddress, host.address);
        Storage().DeleteKey("GemConVert");
        TheStage().Open("Loading");
        EXPECT_TRUE(WaitForScene("Map1")) << testCase.name;
        TheSettings().webAddress = realAddress;
        EXPECT_EQ(HasNewerTables(), testCase.areUsed) << testCase.name;
        EXPECT_EQ(GameConstan.GemConvert, testCase.gemConvert) << testCase.name;
    }
}

TEST_F(FreshStart, SlowTablesAreUsedAtTheNextStart) {
    const std::string tables = MakeNewerTables();
    std::atomic<bool> isOnTheMap = false;
    WebServer host([&](const std::string& request) {
        if (request.find("SL_DBJson") != std::string::npos) return Ok(VersionsWith(tables));
        while (request.find(".db") != std::string::npos && !isOnTheMap) usleep(1000);
        return Ok(tables);
    });
    std::string realAddress = std::exchange(TheSettings().webAddress, host.address);
    TheStage().Open("Loading");
    EXPECT_TRUE(WaitForScene("Map1"));
    EXPECT_FALSE(HasNewerTables());
    isOnTheMap = true;  // lets the host send the tables; "VersionDB" is stored when they have arrived
    EXPECT_TRUE(play.AwaitWeb([&] { return Storage().HasKey("VersionDB" + TheDevice().AppVersion()); }));
    TheStage().Open("Loading");
    EXPECT_TRUE(WaitForScene("Map1"));
    EXPECT_TRUE(HasNewerTables());
    TheSettings().webAddress = realAddress;
}
