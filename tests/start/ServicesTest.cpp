/*
 * Checks how the game answers events from outside a level, such as going to the background,
 * quitting, losing the connection or an opened notification. Each test triggers its event through
 * the platform layer and then reads the effect from storage, the mixer or global state. The
 * notification service, the offline flag and the server address are global, so the tests that
 * change them set them again before they end.
 */
#include <SDL2/SDL_mixer.h>
#include <gtest/gtest.h>

#include <cstdint>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "app/AudioManage.h"
#include "platform/device/Device.h"
#include "platform/device/Settings.h"
#include "platform/net/HttpClient.h"
#include "platform/services/Notifications.h"
#include "platform/storage/KeyValueStore.h"
#include "social/TestServer.h"
#include "state/GameConstan.h"
#include "state/NotificationCenter.h"
#include "support/Playthrough.h"
#include "support/RunningLevel.h"

namespace {
// Writes into a vector that belongs to the test, because the test gives away the recorder itself.
// The vector must outlive the recorder.
class NotificationRecorder : public Notifications {
  public:
    explicit NotificationRecorder(std::vector<int64_t>& target) : delays(target) {}
    void Schedule(const std::string&, const std::string&, int64_t delaySeconds) override {
        delays.push_back(delaySeconds);
    }
    void CancelAll() override { delays.clear(); }
    void SetTag(const std::string&, const std::string&) override {}

  private:
    std::vector<int64_t>& delays;  // of the scheduled notifications, in seconds
};

class Services : public testing::Test {
  protected:
    Playthrough play{{}};
};
}  // namespace

TEST_F(Services, RemindersAreScheduledWhenTheGameGoesToTheBackground) {
    std::vector<int64_t> delays;
    // Keeps the previous object, because the recorder must be gone before the local vector is.
    auto previousNotifications =
        std::exchange(TheNotifications(), std::make_unique<NotificationRecorder>(delays));
    TheStage().timeScale = 0.5f;  // must be the same when the player returns
    SetInBackground(true);
    constexpr int64_t Day = 86400;
    // Comparing whole vectors also checks the order and that there are no further reminders. The
    // last delay is 30 * 86400 = 2592000 seconds.
    EXPECT_EQ(delays, (std::vector<int64_t>{Day, 3 * Day, 5 * Day, 7 * Day, 14 * Day, 21 * Day, 30 * Day}));
    SetInBackground(false);
    // Only CancelAll empties the list, so this shows that the returning player's reminders were
    // cancelled.
    EXPECT_TRUE(delays.empty());
    EXPECT_EQ(TheStage().timeScale, 0.5f);
    Storage().SetInt("OpenNotifi", 0);  // switches notifications off
    SetInBackground(true);
    EXPECT_TRUE(delays.empty()) << "no reminders should be scheduled if notifications are switched off";
    SetInBackground(false);
    TheNotifications() = std::move(previousNotifications);
}

TEST_F(Services, TheGameIsSilentInTheBackground) {
    AudioManage::PlayMusic("donut");
    // The order matters: the second round checks that the music resumes after the first has paused
    // it.
    for (bool isInBackground : {true, false}) {
        SetInBackground(isInBackground);
        EXPECT_EQ(Mix_PausedMusic() != 0, isInBackground);
    }
}

TEST_F(Services, TheNextStartOpensTheSameKindOfWindow) {
    Storage().SetInt("FullScreen", 1);  // the player has left full screen since the last start
    // Runs what the program does on quitting, without ending the test process.
    for (auto& handler : TheDevice().onQuit) handler();
    EXPECT_EQ(Storage().GetInt("FullScreen"), 0);
}

TEST_F(Services, ConnectionChangesAreReported) {
    std::string statuses;
    Node& listener = TheStage().Persistent().AddChild("listener");
    NotificationCenter.AddObserver(listener, "NetworkStatus",
                                   [&](const Json& status) { statuses += status.Serialize(); });
    play.Advance(2s);
    EXPECT_TRUE(GameConstan.HasInternet());
    Http().offline = true;
    // The answer changes at once, while observers are told only as time advances.
    EXPECT_FALSE(GameConstan.HasInternet());
    play.Advance(2s);
    Http().offline = false;
    play.Advance(2s);
    // There is one report for each change, and none for the first two seconds, when the connection
    // was already there.
    EXPECT_EQ(statuses, R"({"online":false}{"online":true})");
}

TEST_F(Services, SavedGamesStayHereIfTheLocalServerCannotStart) {
    TheSettings().serverAddress = "file:///proc/nowhere";  // no folder can be created there
    StartLocalServer();
    EXPECT_EQ(LocalServer(), nullptr);
    EXPECT_TRUE(TheSettings().serverAddress.starts_with("http://127.0.0.1:")) << TheSettings().serverAddress;
    TheSettings().serverAddress.clear();
    StartLocalServer();  // for the other tests
}

TEST(Notifications, NotificationsAreIgnoredDuringALevel) {
    RunningLevel play;
    const int coins = GameConstan.GetCoin();
    // The same notification is opened twice, with only the closing of the level in between. The
    // final count is 50 higher, not 100, so the first gift is dropped and not kept for later.
    TheNotifications()->onOpened(Json::Object{{"coins", 50}});
    EXPECT_EQ(GameConstan.GetCoin(), coins) << "a notification should not add coins during a level";
    TheStage().Close();
    TheNotifications()->onOpened(Json::Object{{"coins", 50}});
    EXPECT_EQ(GameConstan.GetCoin(), coins + 50);
}
