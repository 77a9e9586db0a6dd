// Syncs progress with the game server over good, bad and missing connections. The game sends changes every 5
// seconds, so Advance(6s) is enough for a sync. UserDataUtils::SetInt stores a value and queues it for the next sync;
// Storage().SetInt only stores it.
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <functional>
#include <optional>
#include <regex>
#include <set>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include "app/Pay.h"
#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/net/HttpClient.h"
#include "platform/storage/Database.h"
#include "social/CloudProgress.h"
#include "support/Devices.h"

namespace {
// These tests play one or several devices against a game server that the test can inspect and
// disturb. SwitchTo picks the device, UserDataUtils and Win change its progress, and Sync or
// play.Advance lets time pass so that requests go out and responses come in. Faults are injected
// through server.overrideResponse, server.dropsResponses and Http().offline, which have to be
// reset before a recovery can be checked. Where two games compete, the server's game is offered
// and the test answers with UseCloudProgress or KeepLocalProgress. The usual proof of success is
// that ServerProgress() equals LocalProgress(), which reads the current device, so it matters
// which device was switched to last.
struct Cloud : Devices {
    // Http() is not part of the fixture, so a test that ended while offline would leave the next
    // one without a connection.
    ~Cloud() override { Http().offline = false; }
    // Stores the level to play next, not the one just won: Win(3) stores Levels1 = 4 and MAX_LEVEL
    // = "4-1". The levels expected below are therefore one higher than the argument.
    static void Win(int level) {
        UserDataUtils::SetInt("Levels1", level + 1);
        UserDataUtils::SetString("MAX_LEVEL", std::to_string(level + 1) + "-1");
    }
};
using Request = HttpServer::Request;
}  // namespace

TEST_F(Cloud, SendsEachChangeOnce) {
    SwitchTo("tablet");
    UserDataUtils::SetFloat("Money", 3);
    // & and = have a meaning in form data, quotes end a JSON string, and ö takes more than one
    // byte in UTF-8. A missing escape anywhere on the way would change the text.
    UserDataUtils::SetString("Name", "Jö & \"Co\"=1");
    Sync();
    // The whole text is compared, so the order of the keys and the form of numbers count too: the
    // float 3 comes back as 3.0.
    EXPECT_EQ(ServerProgress(), R"({"Money":3.0,"Name":"Jö & \"Co\"=1"})");
    int requests = server.requestCount;
    play.Advance(30s);
    // 30 seconds cover about six sync intervals. An unchanged count shows that a sync with nothing
    // to send makes no request.
    EXPECT_EQ(server.requestCount, requests);

    UserDataUtils::SetInt("Levels1", 2);
    UserDataUtils::DeleteKey("Name");
    play.Advance(6s);
    EXPECT_EQ(ServerProgress(), R"({"Levels1":2,"Money":3.0})");
    // The new value and the deletion have to travel together in one request.
    EXPECT_EQ(server.requestCount, requests + 1);
}

// The action given to Pay stores an upgrade and then throws. Both the price and the upgrade have
// to be undone, including the upgrade's place in the queue for the next sync.
TEST_F(Cloud, APurchaseThatFailedHalfwayIsNotSent) {
    SwitchTo("tablet");
    GameConstan.SetCoin(500);
    Win(3);
    Sync();
    EXPECT_THROW(Pay({.coins = 90},
                     [] {
                         UserDataUtils::SetInt("Pan_Burger_Up", 2);
                         throw std::runtime_error("no such part");
                     }),
                 std::runtime_error);
    // 410 here would mean that the price of 90 was kept although the purchase failed.
    EXPECT_EQ(GameConstan.GetCoin(), 500);
    play.Advance(6s);
    EXPECT_EQ(ServerProgress(), LocalProgress());
}

// They may never see the privacy policy.
TEST_F(Cloud, PlayersOfTheFirstEditionContinueToSync) {
    SwitchTo("tablet");
    Win(3);
    Sync();
    // The first round still has its user id and can sync at once; the second has to log in before
    // it can send anything.
    for (bool mustLogInAgain : {false, true}) {
        SwitchTo("tablet");  // already the current device, so this only restarts the game
        Storage().DeleteKey("FirstInteraction");
        Storage().SetInt("Levels", 20);  // only the first edition stored this
        if (mustLogInAgain)
            Storage().DeleteKey("SYNC_USER_ID");  // the server asked for it before the restart
        // The level differs from the 3 above and between the rounds. With an unchanged level, the
        // comparison below could succeed without any sync.
        Win(mustLogInAgain ? 5 : 4);
        Sync();
        EXPECT_EQ(ServerProgress(), LocalProgress());
    }
}

// Each kind of failure goes through the same steps: changes during the failure, a long wait that
// counts the requests, recovery, and then a second, short failure that shows whether the pause has
// been reset.
TEST_F(Cloud, BadConnectionsLoseNothing) {
    // Responses get lost, requests get lost, or the device is offline.
    std::function<void(bool)> failures[] = {
        [this](bool isFailing) { server.dropsResponses = isFailing; },
        [this](bool isFailing) {
            // Overriding the response keeps the server from handling the request, unlike
            // dropsResponses, where the server may have stored the change already. The empty
            // function in the other branch restores normal responses.
            server.overrideResponse = isFailing ? [](const Request&) { return HttpResponse{}; }
                                                : decltype(server.overrideResponse){};
        },
        [](bool isFailing) { Http().offline = isFailing; },
    };
    SwitchTo("tablet");
    Win(3);
    Sync();
    // Counting up makes each change a new value, so an older value that arrives late or is sent
    // again can't pass for the latest one.
    int coins = 0;
    for (auto& setFailing : failures) {
        // The key has to reach the server first. Otherwise a lost deletion would go unnoticed, as
        // the server would have nothing left to delete.
        UserDataUtils::SetString("Gone", "x");  // deleted below, while the connection is bad
        play.Advance(6s);
        setFailing(true);
        // The second pass changes the coins again while the first change is still unconfirmed, so
        // the game has to keep both the deletion and the newer value for later.
        for (int i = 0; i < 2; ++i) {
            UserDataUtils::SetInt("PlayerCoins", ++coins);
            if (i == 0) UserDataUtils::DeleteKey("Gone");
            play.Advance(15s);
        }
        EXPECT_NE(ServerProgress(), "{}");
        const int requests = server.requestCount;
        play.Advance(600s);
        // 600 seconds hold 120 intervals of 5 seconds, so fewer than 10 requests are possible only
        // if the pauses grow.
        EXPECT_LT(server.requestCount, requests + 10)
            << "a failing server should be asked less and less often";
        setFailing(false);
        play.Advance(305s);  // the longest pause after a failure, and the sync
        EXPECT_EQ(ServerProgress(), LocalProgress());
        EXPECT_EQ(Json::Parse(ServerProgress())["PlayerCoins"].Int(), coins);
        // When a response was lost, the server may hold a write that the device doesn't know to
        // have succeeded. The device must recognize it as its own and not offer it as another
        // game.
        EXPECT_FALSE(UserDataSyncBehavior::IsServerSaveOffered());
        // A pause that had not been reset by the success could still last minutes, and the 20
        // seconds below would not be enough.
        setFailing(true);
        UserDataUtils::SetInt("PlayerCoins", ++coins);
        play.Advance(6s);
        setFailing(false);
        play.Advance(20s);
        EXPECT_EQ(ServerProgress(), LocalProgress())
            << "after a success, the next failure should cost only seconds";
    }
}

TEST_F(Cloud, InvalidResponsesChangeNothing) {
    SwitchTo("tablet");
    Win(3);
    Sync();
    // These seven range from an empty body and a web page to JSON whose status or data is missing,
    // empty or of the wrong type.
    std::vector<std::string> responses = {"",
                                          "<html>Welcome to HotelNet!</html>",
                                          "[]",
                                          R"({"status":{}})",
                                          R"({"status":0})",
                                          R"({"status":"0","data":"{}"})",
                                          R"({"status":0,"data":7})"};
    // Two statuses, two flags and six unusable saves make 24 more responses, 31 in all. The saves
    // are empty, not an object, cut off before the closing brace, or contain text where Money
    // needs a number.
    for (const char* status : {"0", "1"})
        for (const char* flag : {"show_choice_popup", "force_use_data_server"})
            for (const char* save :
                 {"", "{}", "null", "[1]", R"({"PlayerCoins":1)", R"({"PlayerCoins":1,"Money":"much"})"}) {
                // is_delete_old makes a bad save dangerous: a game that deleted first and parsed
                // afterwards would lose Levels1. One that took over the readable part of the last
                // save would end up with 1 coin.
                Json data = Json::Object{{flag, 1}, {"old_data", save}, {"is_delete_old", 1}};
                // The data field is a string that itself contains JSON, hence the two calls of
                // Serialize.
                responses.push_back(
                    Json(Json::Object{{"status", status}, {"data", data.Serialize()}}).Serialize());
            }
    // Starting at 10 keeps the coins apart from the 1 in the bad saves.
    int coins = 10;
    // The server sends all responses first to syncs, then to logins.
    for (bool isLoggedIn : {true, false})
        for (auto& response : responses) {
            SCOPED_TRACE(response);
            // Without the user id, the game has to log in before it can sync, so the bad response
            // below reaches the login.
            if (!isLoggedIn) {
                Storage().DeleteKey("SYNC_USER_ID");
                UserDataSyncBehavior::Instance()->DoRelogin();
            }
            server.overrideResponse = [&](const Request&) { return HttpResponse{200, "", response}; };
            UserDataUtils::SetInt("PlayerCoins", ++coins);
            // The previous bad response may have caused a pause. Without RetryNow, the 6 seconds
            // could pass without a request, and the checks would succeed without testing this
            // response.
            UserDataSyncBehavior::Instance()->RetryNow();
            play.Advance(6s);
            EXPECT_EQ(GameConstan.GetCoin(), coins);
            EXPECT_EQ(Storage().GetInt("Levels1"), 4);
            EXPECT_FALSE(UserDataSyncBehavior::IsServerSaveOffered());
            server.overrideResponse = nullptr;
            // After a bad login, the game must also be able to log in properly and send what has
            // piled up. The next pass deletes the user id again.
            if (isLoggedIn) continue;
            UserDataSyncBehavior::Instance()->RetryNow();
            play.Advance(6s);
            EXPECT_EQ(ServerProgress(), LocalProgress());
        }
}

TEST_F(Cloud, SendsEverythingIfTheServerLostThePlayer) {
    SwitchTo("tablet");
    Win(3);
    Sync();
    server.DeleteAllPlayers();
    UserDataUtils::SetInt("PlayerCoins", 5);
    play.Advance(30s);  // long enough for the game to log in again
    // Only the coins are queued, but the new account starts empty. Sending just the queue would
    // leave the server without Levels1 and MAX_LEVEL, which were confirmed before the players were
    // deleted.
    EXPECT_EQ(ServerProgress(), LocalProgress());
}

TEST_F(Cloud, AServerThatForgetsEachLoginIsAskedLessAndLessOften) {
    SwitchTo("tablet");
    Win(3);
    Sync();
    server.overrideResponse = [](const Request& request) -> std::optional<HttpResponse> {
        // An empty result lets the server respond as usual, so logins succeed and only syncs fail.
        // A pause that was reset by each successful login would never grow.
        if (!request.path.ends_with("sync_data")) return {};
        return HttpResponse{200, "", R"({"status":"1","data":"{\"need_relogin\":1}"})"};
    };
    UserDataUtils::SetInt("PlayerCoins", 5);
    const int requests = server.requestCount;
    play.Advance(1200s);
    // Without growing pauses, 1200 / 15 = 80 rounds of two requests would make 160.
    EXPECT_LT(server.requestCount, requests + 30);  // 160 with a login and a sync every 15 seconds
    server.overrideResponse = nullptr;
    play.Advance(305s);  // the longest pause after a failure, and the sync
    EXPECT_EQ(ServerProgress(), LocalProgress());
}

// As if each device had used a server of its own until now.
TEST_F(Cloud, DevicesFromDifferentServersAskForAChoice) {
    for (auto [device, level] : {std::pair{"tablet", 39}, {"phone", 4}}) {
        // The phone's login then finds no trace of the tablet's game, and noah gets a second,
        // unrelated account. Back on the tablet, level 40 meets the phone's level 5.
        server.DeleteAllPlayers();
        SwitchTo(device);
        Storage().SetString("SYNC_USERNAME", "noah");
        Win(level);
        Sync();
    }
    SwitchTo("tablet");
    // The tablet's account is gone, so there has to be enough time for a new login before the
    // question.
    Sync(30s);
    EXPECT_TRUE(MustChooseSave());
}

TEST_F(Cloud, DevicesAskBeforeOverwritingNewerProgress) {
    SwitchTo("tablet");
    Storage().SetString("SYNC_USERNAME", "noah");
    Win(3);
    Sync();
    // The player answers the tablet's question with the server's game in the first round and with
    // his own in the second.
    for (bool keepsCloud : {true, false}) {
        SwitchTo("phone");
        Storage().SetString("SYNC_USERNAME", "noah");
        Win(1);
        Sync();
        ASSERT_TRUE(UserDataSyncBehavior::IsServerSaveOffered())
            << "the server's progress should not be overwritten without asking";
        EXPECT_TRUE(UseCloudProgress());
        Win(8);
        Sync(12s);
        // Taken while the phone is still the current device, because after SwitchTo the same call
        // would read the tablet.
        std::string newerProgress = LocalProgress();
        EXPECT_EQ(ServerProgress(), newerProgress);

        SwitchTo("tablet");
        UserDataUtils::SetInt("PlayerCoins", 7);
        // Noted before Sync lets time pass: the device's game should show when it was last played,
        // not when the question came up.
        std::string lastPlayed = play.now.ToString();
        std::ranges::replace(lastPlayed, '-', '/');  // as the player sees it
        Sync(60s);
        ASSERT_TRUE(UserDataSyncBehavior::IsServerSaveOffered());
        // While the question is open, the tablet's 7 coins must not reach the server.
        EXPECT_EQ(ServerProgress(), newerProgress);
        EXPECT_EQ(SavedGame::OfDevice().level, "4-1");
        EXPECT_EQ(SavedGame::OfDevice().time, lastPlayed);
        EXPECT_EQ(SavedGame::OfCloud().level, "9-1");
        if (keepsCloud) UseCloudProgress();
        else KeepLocalProgress();
        Sync(60s);
        EXPECT_FALSE(UserDataSyncBehavior::IsServerSaveOffered()) << "the player should not be asked again";
        // 9 comes from the phone's Win(8), 4 from the tablet's Win(3).
        EXPECT_EQ(Storage().GetInt("Levels1"), keepsCloud ? 9 : 4);
        EXPECT_EQ(ServerProgress(), LocalProgress());
        // Brings the tablet back to level 4 after it has taken level 9, since the second round
        // expects "4-1" on the device again.
        Win(3);
        play.Advance(6s);
    }
}

// On the phone, the player has kept the wrong game. The tablet then loses the right one, with or without a question.
TEST_F(Cloud, SupportCanRestoreAReplacedGame) {
    for (bool isAsked : {true, false}) {
        // Each round has a player and device folders of its own, such as "noahtablet", so nothing
        // from the first round can influence the second.
        const std::string player = isAsked ? "noah" : "emma";
        SCOPED_TRACE(player);
        auto startOn = [&](const std::string& device) {
            SwitchTo(player + device);
            Storage().SetString("SYNC_USERNAME", player);
        };
        startOn("tablet");
        Win(1);
        UserDataUtils::SetInt("RankLevel_1_1", 3);  // all stars of level 1; the phone's game has reached the same level
        Sync();
        startOn("phone");
        Win(1);
        Sync();
        ASSERT_TRUE(MustChooseSave());
        KeepLocalProgress();
        Sync(12s);
        startOn("tablet");
        // An unsent change on the tablet makes the difference: with it the player has to choose,
        // without it the server's game is offered with no choice.
        if (isAsked) UserDataUtils::SetInt("PlayerCoins", 7);
        Sync();
        EXPECT_EQ(MustChooseSave(), isAsked);
        // The 2 comes from the phone's Win(1), and Win(level) in the first pass produces the 3 for
        // the second. The tablet thus takes the server's game twice, and the second time must not
        // overwrite the copy of the original game.
        for (int level : {2, 3}) {  // until support answers, the player goes on with both devices
            EXPECT_TRUE(UseCloudProgress());
            EXPECT_EQ(Storage().GetInt("Levels1"), level);
            Sync(12s);
            startOn("phone");
            Sync();
            if (UserDataSyncBehavior::IsServerSaveOffered()) UseCloudProgress();
            Win(level);
            Sync(12s);
            startOn("tablet");
            Sync();
        }
        // Leaves the tablet first, so that its file is not replaced while the game is running on
        // it.
        startOn("phone");
        const auto values = folder / (player + "tablet") / "values";
        copy_file(values.string() + ".replaced", values, std::filesystem::copy_options::overwrite_existing);
        startOn("tablet");
        UserDataSyncBehavior::Instance()->DoRelogin();  // as before each choice
        play.Advance(6s);
        ASSERT_TRUE(MustChooseSave());
        KeepLocalProgress();
        Sync(12s);
        // The three stars existed only in the tablet's original game, so they prove that the right
        // copy came back.
        EXPECT_EQ(Storage().GetInt("RankLevel_1_1"), 3);
        EXPECT_EQ(ServerProgress(), LocalProgress());
    }
}

// Noah has logged in on a friend's tablet and kept the friend's game, which has every star of his own and more. His
// computer then takes it without a question.
TEST_F(Cloud, BothDevicesKeepAGameThatLostAgainstABetterOne) {
    // Besides switching, this logs in again, because the tablet has already been used without
    // noah's username.
    auto startOn = [&](const std::string& device) {
        SwitchTo(device);
        Storage().SetString("SYNC_USERNAME", "noah");
        UserDataSyncBehavior::Instance()->DoRelogin();
        play.Advance(12s);
    };
    startOn("computer");
    Win(13);
    UserDataUtils::SetInt("RankLevel_1_1", 1);
    play.Advance(6s);
    SwitchTo("tablet");
    Win(16);
    UserDataUtils::SetString("NoAds", "OK");  // he has bought something
    UserDataUtils::SetInt("RankLevel_1_1", 3);
    Sync();
    startOn("tablet");
    ASSERT_TRUE(MustChooseSave());
    // The tablet's game replaces the one of noah's account, which the tablet has to keep as a
    // copy. The computer makes its own copy when it takes the new game.
    KeepLocalProgress();
    Sync(12s);
    // Within each pass the computer comes first and takes what the tablet won in the pass before.
    // Win(17) therefore leads to the 18 expected next, and Win(19) to the "20-1" below.
    for (int level : {17, 18, 19})  // he goes on with both devices
        for (const char* device : {"computer", "tablet"}) {
            startOn(device);
            EXPECT_FALSE(MustChooseSave());
            if (UserDataSyncBehavior::IsServerSaveOffered()) UseCloudProgress();
            EXPECT_EQ(Storage().GetInt("Levels1"), level);
            // The conversion to std::string compares the text; two const char* would compare
            // addresses.
            if (device == std::string("computer")) continue;
            Win(level);
            play.Advance(6s);
        }
    for (const std::string device : {"computer", "tablet"}) {
        SCOPED_TRACE(device);
        const std::string values = folder / device / "values", copy = values + ".replaced";
        EXPECT_FALSE(std::filesystem::exists(copy + "-2")) << "playing on should make no copies";
        // Neither of the two devices may be running while its file is replaced.
        SwitchTo("phone");
        copy_file(copy, values, std::filesystem::copy_options::overwrite_existing);
        startOn(device);
        // The question stays open on the computer, so the server still has level 20 when the
        // tablet asks. Only the tablet's question is answered after the loop.
        ASSERT_TRUE(MustChooseSave());
        EXPECT_EQ(SavedGame::OfDevice().level, "14-1");
        EXPECT_EQ(SavedGame::OfCloud().level, "20-1");
    }
    KeepLocalProgress();
    Sync(12s);
    // One star is from noah's old game; the friend's game had three.
    EXPECT_EQ(Json::Parse(ServerProgress())["RankLevel_1_1"].Int(), 1);
    EXPECT_EQ(Json::Parse(ServerProgress())["NoAds"].Text(), "OK") << "the purchase should still end the ads";
    EXPECT_EQ(ServerProgress(), LocalProgress());
    // Keeping the old game replaces the one of level 20, which needs a copy of its own under a new
    // name.
    EXPECT_TRUE(std::filesystem::exists(folder / "tablet/values.replaced-2")) << "the first copy should stay";
}

TEST_F(Cloud, TheServerCanDemandItsGame) {
    SwitchTo("tablet");
    Win(3);
    Sync();
    server.overrideResponse = [](const Request&) {
        const Json demand = Json::Object{{"force_use_data_server", 1},
                                         {"old_data", R"({"PlayerCoins":1})"},
                                         {"is_delete_old", 1},
                                         {"sync_last_time", "20260601120000"}};
        const Json response = Json::Object{{"status", "1"}, {"data", demand.Serialize()}};
        return HttpResponse{200, "", response.Serialize()};
    };
    UserDataUtils::SetInt("PlayerCoins", 7);
    play.Advance(6s);
    ASSERT_TRUE(UserDataSyncBehavior::IsServerSaveOffered());
    // The server's game is offered, but the player gets no say: a demand is not a question.
    EXPECT_FALSE(MustChooseSave());
    EXPECT_TRUE(UseCloudProgress());
    EXPECT_EQ(GameConstan.GetCoin(), 1);
}

TEST_F(Cloud, TrivialChangesOnAnotherDeviceAreIgnored) {
    SwitchTo("tablet");
    Storage().SetString("SYNC_USERNAME", "noah");
    Win(3);
    Sync();
    auto player = server.Players().FindByName("noah");
    // Makes the write below look like one from another device.
    player->lastDevice = "phone";
    server.Players().Write(
        *player,
        Json::Object{{"ScoreType1", 2}, {"FreeSpin", "2026-06-01 12:00:00"}, {"WorldMap", 2}, {"Helper", 3}},
        /*removedKeys=*/{}, /*replaceAll=*/false);
    UserDataUtils::SetInt("PlayerGems1", 2);
    play.Advance(12s);
    // Compare the log test at the end, where another device's write of PlayerCoins does lead to an
    // offer. None of the four keys written here may do so.
    EXPECT_FALSE(UserDataSyncBehavior::IsServerSaveOffered());
    EXPECT_EQ(GameConstan.GetGem(), 2);
    EXPECT_EQ(ServerProgress(), LocalProgress());
}

TEST_F(Cloud, SyncsAgainAfterAKill) {
    // Varying the steps moves the kill to different moments of the request. Whatever has been sent
    // or stored by then, the restart has to end in the same state.
    for (int steps : {0, 1, 2, 3, 4, 6, 9, 40, 90}) {  // between the request and the kill
        SCOPED_TRACE(steps);
        std::string device = "tablet " + std::to_string(steps);
        SwitchTo(device);
        Win(3);
        Sync();
        UserDataUtils::SetInt("PlayerCoins", 5);
        UserDataUtils::SetString("Gone", "x");
        play.Advance(6s);
        // A deletion leaves no value behind that could be compared later. If the kill lost the
        // record of it, "Gone" would stay on the server.
        UserDataUtils::DeleteKey("Gone");
        EXPECT_TRUE(play.AdvanceUntil([] { return UserDataSyncBehavior::Instance()->IsRequestPending(); }, 6s));
        for (int i = 0; i < steps; ++i) TheStage().Step();
        KillAndRestart(device);
        Sync(12s);
        EXPECT_FALSE(UserDataSyncBehavior::IsServerSaveOffered());
        EXPECT_EQ(ServerProgress(), LocalProgress());
        EXPECT_EQ(GameConstan.GetCoin(), 5);
    }
}

// A power cut on the server can lose the latest changes, those still in the write-ahead log of its database.
TEST_F(Cloud, ChangesThatTheServerLostAreSentAgain) {
    const auto databaseFile = TheDevice().DataFolder() / "server/players.db",
               copyWithoutLog = folder / "players.db";
    for (auto [device, level] : {std::pair{"tablet", 4}, {"phone", 39}}) {
        SwitchTo(device);
        Storage().SetString("SYNC_USERNAME", "noah");
        Win(level);
        Sync();
        // Moves the changes from the log into the database file. Everything after the last
        // checkpoint, that is the player's choice and the two wins, is what the power cut loses.
        Database(databaseFile, Database::Access::ReadWrite).Query("pragma wal_checkpoint");
    }
    ASSERT_TRUE(MustChooseSave());
    KeepLocalProgress();
    for (int level : {40, 41}) {
        Win(level);
        play.Advance(6s);
    }
    // Copies the database file without the log next to it, which is what makes the latest changes
    // disappear.
    copy_file(databaseFile, copyWithoutLog);
    // Has to come before the copy back, because copy_file without options fails if the target
    // exists.
    server.DeleteAllPlayers();
    create_directory(databaseFile.parent_path());
    copy_file(copyWithoutLog, databaseFile);
    SwitchTo("phone");  // already the current device, so this only restarts the game
    Sync(12s);
    // The server is back at the tablet's game, which the player has already decided against on the
    // phone. The phone must send its own game again instead of repeating the question.
    EXPECT_FALSE(UserDataSyncBehavior::IsServerSaveOffered());
    EXPECT_EQ(Storage().GetInt("Levels1"), 42);
    EXPECT_EQ(ServerProgress(), LocalProgress());
}

TEST_F(Cloud, FailedLoginsAreRepeatedAtTheNextStart) {
    SwitchTo("tablet");
    Win(3);
    Sync();
    server.overrideResponse = [](const Request&) { return HttpResponse{}; };
    UserDataUtils::SetString("SYNC_USERNAME", "noah");
    UserDataSyncBehavior::Instance()->DoRelogin();
    play.Advance(5s);
    // The kill discards what the game had only in memory, so the next start must find out from
    // storage that the login is still due.
    KillAndRestart("tablet");
    server.overrideResponse = nullptr;
    Sync(60s);
    ASSERT_TRUE(server.Players().FindByName("noah"))
        << "the server should know the username, so that other devices can find this save";
    EXPECT_EQ(ServerProgress(), LocalProgress());
}

// The MAX_LEVEL "175-2" means the second star of level 175, counted through all worlds: 70 levels in the first,
// 90 in the second.
TEST_F(Cloud, CloudSavesUnlockWorldsUpToTheirBestLevel) {
    struct Case {
        const char* save;
        int levels1, levels2, levels3, mapWorld;  // stored afterwards; mapWorld: the world whose map opens
        const char *cardLevel, *cardWorld;        // shown when the player chooses between two saves
    };
    // Levels are split world by world: 175 - 70 = 105 and 105 - 90 = 15, which gives 70, 90 and
    // 15. At 160, nothing is left for the third world, and the map of the second opens.
    for (auto& [save, levels1, levels2, levels3, mapWorld, cardLevel, cardWorld] :
         // In the fifth save, the second world is unlocked, but no level has been won there yet.
         {Case{R"({"MAX_LEVEL":"175-2"})", 70, 90, 15, 3, "15-2", "WorldName3"},
          Case{R"({"MAX_LEVEL":"160-1"})", 70, 90, 0, 2, "90-1", "WorldName2"},
          Case{R"({"MAX_LEVEL":"150-1"})", 70, 80, 0, 2, "80-1", "WorldName2"},
          Case{R"({"MAX_LEVEL":"70-3","WorldMap":1})", 70, 0, 0, 1, "70-3", "WorldName1"},
          Case{R"({"MAX_LEVEL":"70-1","UnlockWorld2":"ok"})", 70, 0, 0, 1, "1-1", "WorldName2"},
          Case{R"({"Levels1":40,"MAX_LEVEL":"12-1"})", 40, 0, 0, 1, "12-1", "WorldName1"},
          Case{R"({"Levels1":40})", 40, 0, 0, 1, "1", "WorldName1"},
          Case{R"({"PlayerCoins":3})", 1, 0, 0, 1, "1", "WorldName1"}}) {
        SCOPED_TRACE(save);
        Storage().DeleteAll();
        Storage().SetString("SYNC_DATA_CLOUD", save);
        Storage().SetInt("SYNC_DATA_CLOUD_DELKEY", 1);
        Storage().SetString("SYNC_LAST_TIME_CLOUD", "20260131235959-7-1");  // time, player, number of the write
        // None of the saves contains this key, so it would be lost if the cloud save simply
        // replaced everything on the device.
        Storage().SetInt("NoAds", 1);
        EXPECT_EQ(SavedGame::OfCloud().level, cardLevel);
        EXPECT_EQ(SavedGame::OfCloud().world, cardWorld);
        EXPECT_EQ(SavedGame::OfCloud().time, "2026/01/31 23:59:59");
        EXPECT_TRUE(UseCloudProgress());
        EXPECT_EQ(Storage().GetInt("Levels1"), levels1);
        EXPECT_EQ(Storage().GetInt("Levels2"), levels2);
        EXPECT_EQ(Storage().GetInt("Levels3"), levels3);
        // The default of 1 covers the saves after which no map is stored.
        EXPECT_EQ(Storage().GetInt("WorldMap", 1), mapWorld);
        EXPECT_TRUE(Storage().HasKey("NoAds")) << "the purchase that removes ads should be kept";
        EXPECT_EQ(Storage().GetString("SYNC_LAST_TIME"), "20260131235959-7-1");
        EXPECT_EQ(SavedGame::OfDevice().time, "2026/01/31 23:59:59")
            << "the time should not change before the game is played";
    }
}

TEST_F(Cloud, RejectedDevicesGetANewIdAtMostFiveTimes) {
    SwitchTo("tablet");
    std::set<std::string> deviceIds;
    // The set ignores repeated ids, so the number of requests doesn't matter, just how many
    // different ids the game has used.
    server.overrideResponse = [&](const Request& request) {
        deviceIds.insert(request["device_id"]);
        return HttpResponse{200, "", R"({"status":"1","data":"{\"need_create_new_device\":1}"})"};
    };
    Sync(600s);
    EXPECT_EQ(deviceIds.size(), 1 + 5u);  // the original id and five new ones
}

TEST_F(Cloud, LogsTellWhatHappenedWithoutNamesAndSavedData) {
    // Capturing starts before the game does, so messages from its start are checked as well.
    testing::internal::CaptureStderr();
    testing::internal::CaptureStdout();
    SwitchTo("tablet");
    AlsoLogTo(folder / "tablet/game.log");
    // Apart from the device id, these are invented and unusual, so a match in the output can't be
    // a coincidence.
    std::vector<std::string> secrets{UserDataSyncTask.GetDeviceID(), "network-id-4711", "Rosalind Pepperpot",
                                     "rare-value-0815"};
    Storage().SetString("SYNC_USERNAME", secrets[1]);
    Storage().SetString("fb_name", secrets[2]);
    UserDataUtils::SetString("NamePlayer", secrets[3]);
    Win(3);
    Sync();
    // Failed syncs write messages too, and those must be just as discreet.
    for (bool isFailing : {true, false}) {
        server.dropsResponses = isFailing;
        UserDataUtils::SetInt("PlayerCoins", 5);
        play.Advance(12s);
    }
    auto player = server.Players().FindByName(secrets[1]);
    player->lastDevice = "phone";
    server.Players().Write(*player, Json::Object{{"PlayerCoins", 8}}, /*removedKeys=*/{}, /*replaceAll=*/false);
    UserDataUtils::SetInt("PlayerCoins", 6);
    play.Advance(12s);
    EXPECT_TRUE(UserDataSyncBehavior::IsServerSaveOffered());
    UseCloudProgress();
    AlsoLogTo({});  // closes the file
    const std::string log = ReadFile(folder / "tablet/game.log").value_or("");
    // A dot doesn't match a line break here, so the time, the zone and the message have to be on
    // the same line.
    EXPECT_TRUE(std::regex_search(
        log, std::regex(R"(\n20\d\d-\d\d-\d\d \d\d:\d\d:\d\d [+-]\d{4}  the server's saved game .* replaces)")))
        << log;
    std::string output = testing::internal::GetCapturedStderr() + testing::internal::GetCapturedStdout();
    // Other files are left out because the saved game itself rightly contains these values.
    for (auto& file : std::filesystem::recursive_directory_iterator(folder / "tablet"))
        if (file.path().string().find("event") != std::string::npos || file.path().extension() == ".log")
            output += ReadFile(file.path()).value_or("");
    for (auto& secret : secrets) EXPECT_EQ(output.find(secret), std::string::npos) << secret;
    // Without any output, the search for secrets would succeed for the wrong reason.
    EXPECT_FALSE(output.empty());
}
