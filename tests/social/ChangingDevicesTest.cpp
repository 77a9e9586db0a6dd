// One player who is always online and changes devices: neither device may lose progress or ask needlessly.
#include <gtest/gtest.h>

#include <chrono>
#include <functional>
#include <optional>
#include <string>

#include "platform/device/Device.h"
#include "platform/net/HttpClient.h"
#include "social/CloudProgress.h"
#include "start/Services.h"
#include "support/Devices.h"
#include "support/RunningLevel.h"
#include "support/WaitUntil.h"

namespace {
// Plays one player on a tablet while the phone's progress is written straight into the test
// server. The constructor brings tablet and server into agreement and only then starts recording
// requests, so an empty record means that nothing was sent since. Tests change either side, let
// the game step, leave or quit, and then compare the record and both saves. The shared HTTP client
// is put back online at the end, because tests switch it off.
struct ChangingDevices : Devices {
    ChangingDevices() {
        SwitchTo("tablet");
        CreateServiceComponents();  // one of them notices when the connection is back
        Storage().SetString("SYNC_USERNAME", "noah");
        WinUpTo(3);
        Sync(12s);
        server.overrideResponse = [this](const HttpServer::Request& request) {
            // Keeps what follows the last slash, so a path ending in "/user_sync_data" adds
            // "user_sync_data ". Without a slash, rfind gives npos, and npos + 1 wraps to 0, which
            // keeps the whole path.
            requests += request.path.substr(request.path.rfind('/') + 1) + " ";
            return std::optional<HttpResponse>{};  // the server responds as usual
        };
    }
    ~ChangingDevices() override { Http().offline = false; }

    // The stored number is the level after the last one won: WinUpTo(3) stores 4.
    static void WinUpTo(int level) { UserDataUtils::SetInt("Levels1", level + 1); }
    // Bypasses HTTP, so the write doesn't appear in the requests and the tablet learns of it only
    // by asking. Without replaceAll, the other keys of the save stay.
    void ChangeOnPhone(const char* key, int value) {
        auto player = server.Players().FindByName("noah");
        player->lastDevice = "phone";
        server.Players().Write(*player, Json::Object{{key, value}}, /*removedKeys=*/{}, /*replaceAll=*/false);
    }
    // Runs the handlers but leaves the game alive, so a test can quit repeatedly. The result is
    // real time, not the game's own clock, because a player would wait that long.
    static std::chrono::duration<double> Quit() {
        const auto start = std::chrono::steady_clock::now();
        for (auto& handler : TheDevice().onQuit) handler();
        return std::chrono::steady_clock::now() - start;
    }
    std::string requests;  // that the server has received since the first sync
};
}  // namespace

TEST_F(ChangingDevices, ClosingTheGameSendsTheLastProgress) {
    Quit();
    EXPECT_EQ(requests, "") << "the server already has everything";
    WinUpTo(4);
    Quit();
    EXPECT_EQ(ServerProgress(), LocalProgress());
    WinUpTo(5);
    ASSERT_TRUE(play.AdvanceUntil([] { return UserDataSyncBehavior::Instance()->IsRequestPending(); }, 6s));
    WinUpTo(6);  // too late for the pending request
    Quit();
    EXPECT_EQ(ServerProgress(), LocalProgress());
    // One request for level 4, the pending one for level 5, and one more for level 6, which came
    // too late for the second.
    EXPECT_EQ(requests, "user_sync_data user_sync_data user_sync_data ");
}

TEST_F(ChangingDevices, AFailingServerHardlyDelaysClosing) {
    Http().offline = true;
    WinUpTo(4);
    EXPECT_LT(Quit(), 0.5s);
    Http().offline = false;
    server.SetPaused(true);
    EXPECT_LT(Quit(), 2s);  // waits for one second
    server.SetPaused(false);
    // Returning a response instead of an empty optional replaces the server's own answer.
    server.overrideResponse = [this](const HttpServer::Request&) {
        requests += "refused ";
        return HttpResponse{};
    };
    Quit();
    EXPECT_NE(requests, "");
    requests.clear();
    Quit();
    EXPECT_EQ(requests, "") << "the pause after a failure should last";
}

TEST_F(ChangingDevices, ProgressIsSentWhenThePlayerTurnsToAnotherWindow) {
    WinUpTo(4);
    // The request has to start here, since the wait below steps only the HTTP client and not the
    // game.
    SetInBackground(true);
    // There are no steps in the background.
    EXPECT_TRUE(WaitUntil([] { return !UserDataSyncBehavior::Instance()->IsRequestPending(); },
                          [] { Http().Step(); }));
    EXPECT_EQ(ServerProgress(), LocalProgress());
    SetInBackground(false);
}

TEST_F(ChangingDevices, AGameLeftOpenNoticesTheOtherDevice) {
    struct Return {
        const char* how;
        std::function<void()> comeBack;
    };
    // Must stay above the tablet's own level, which is stored as 4. The three rounds put 11, 12
    // and 13 on the server, so each is new progress.
    int level = 10;
    for (auto& [how, comeBack] : {Return{"to the window",
                                         [this] {
                                             SetInBackground(true);
                                             // Moves the clock without steps, as time passes in
                                             // the background.
                                             play.now = play.now + 120;
                                             SetInBackground(false);
                                         }},
                                  {"to the device",
                                   [this] {
                                       play.Advance(61s);
                                       play.Tap(Vec2{});
                                   }},
                                  {"from a tunnel", [this] {
                                       Http().offline = true;
                                       play.Advance(61s);
                                       Http().offline = false;
                                   }}}) {
        SCOPED_TRACE(how);
        requests.clear();
        comeBack();
        play.Advance(3s);
        EXPECT_EQ(requests, "user_login_by_cloud_username ") << "the question should be small";
        // Leaving, returning and tapping again within seconds must add nothing to the record.
        SetInBackground(true);
        SetInBackground(false);
        play.Tap(Vec2{});
        play.Advance(3s);
        EXPECT_EQ(requests, "user_login_by_cloud_username ") << "the server should not be asked each time";
        EXPECT_FALSE(UserDataSyncBehavior::IsServerSaveOffered());

        ChangeOnPhone("Levels1", ++level);
        comeBack();
        play.Advance(3s);
        ASSERT_TRUE(UserDataSyncBehavior::IsServerSaveOffered());
        EXPECT_FALSE(MustChooseSave()) << "this device has nothing to lose";
        EXPECT_TRUE(UseCloudProgress());
        EXPECT_EQ(Storage().GetInt("Levels1"), level);
        play.Advance(12s);
        EXPECT_EQ(ServerProgress(), LocalProgress());
    }
}

TEST_F(ChangingDevices, ASettingChangedOnTheOtherDeviceIsNoNewGame) {
    ChangeOnPhone("MusicVol", 0);
    play.Advance(61s);
    play.Tap(Vec2{});
    play.Advance(12s);
    EXPECT_FALSE(UserDataSyncBehavior::IsServerSaveOffered());
    // Checks only that both sides agree, not which volume won.
    EXPECT_EQ(ServerProgress(), LocalProgress());
}

TEST_F(ChangingDevices, AFailingServerIsNotAskedAtEachReturn) {
    server.overrideResponse = [this](const HttpServer::Request&) {
        requests += "refused ";
        return HttpResponse{.status = 500, .error = "", .body = ""};
    };
    play.Advance(61s);
    // Twenty returns in 20 seconds: a refused question must hold off the next ones just as an
    // answered one does.
    for (int i = 0; i < 20; ++i) {
        SetInBackground(true);
        SetInBackground(false);
        play.Advance(1s);
    }
    EXPECT_EQ(requests, "refused ");
}

TEST_F(ChangingDevices, AnotherGameFoundWhileClosingIsOfferedAtTheNextStart) {
    ChangeOnPhone("Levels1", 20);
    WinUpTo(4);
    // Copied before quitting, so that an overwrite on either side would show after the restart.
    const std::string local = LocalProgress(), onServer = ServerProgress();
    Quit();
    KillAndRestart("tablet");
    EXPECT_TRUE(MustChooseSave());
    EXPECT_EQ(LocalProgress(), local);
    EXPECT_EQ(ServerProgress(), onServer);
}
