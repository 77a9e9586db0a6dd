// How the game copes with an ad network that is slow, silent or unknown.
#include "ads/AllAdsController.h"
#include "app/MyFirebase.h"
#include "platform/sound/Sound.h"
#include "state/GameSetting.h"
#include "support/RecordedAnalytics.h"
#include "support/SaveScreenshot.h"
#include "support/ScopedAds.h"
#include "support/ScriptedAds.h"

TEST(Ads, AreRetriedLessAndLessOften) {
    ScriptedAds play;
    for (int second = 0; second < 150; ++second) {
        if (auto callback = std::exchange(play.network->answers, {})) callback(false);
        play.Advance(0.5s);
    }
    std::vector<int> waits;
    auto& loads = play.network->loads;
    for (size_t i = 1; i < loads.size(); ++i)
        waits.push_back(static_cast<int>(loads[i] - loads[i - 1] + 0.01));
    EXPECT_EQ(waits, (std::vector{1, 3, 5, 10, 15, 20}));
}

TEST(Ads, AreWaitedForAndThenRefusedIfMissing) {
    ScriptedAds play;
    play.Ask();
    play.Advance(1s);
    SaveScreenshot("loading");
    EXPECT_TRUE(play.IsShown("ad-loading"));
    play.Ask();
    EXPECT_EQ(play.ends, std::vector{false}) << "a second request is refused at once";
    play.Advance(9s);
    SaveScreenshot("later");
    EXPECT_EQ(play.ends, (std::vector{false, false}));
    EXPECT_TRUE(play.IsShown("ad-later"));
    EXPECT_FALSE(AppHooks.IsAdPlaying());
}

TEST(Ads, BlockNothingIfTheirEndIsNeverReported) {
    ScriptedAds play;
    play.network->ready = true;
    play.Ask();
    play.Advance(1s);
    EXPECT_TRUE(AppHooks.IsAdPlaying());
    play.Advance(90s);
    EXPECT_FALSE(AppHooks.IsAdPlaying());
    EXPECT_EQ(TheSound().Volume("Master"), 0);
    auto late = play.network->closed;
    play.Ask();
    EXPECT_EQ(play.ends, std::vector{false});
    late(true);
    EXPECT_EQ(play.ends, std::vector{false}) << "a late report must not call back a second time";
    play.Advance(1s);
    for (int calls = 0; calls < 2; ++calls) play.network->closed(true);
    EXPECT_EQ(play.ends, (std::vector{false, true}));
}

TEST(Ads, AreSwitchedOffIfTheirNetworkIsUnknown) {
    Playthrough play{{}};
    ScopedAds ads;
    AllAdsController::Start({{}, {}, {}, 5});
    EXPECT_FALSE(AppHooks.ShowRewardedVideo);
    AllAdsController::Start({{}, {}, {}, 0});
    ASSERT_TRUE(AppHooks.ShowRewardedVideo);
    GameSetting.TimeCallAds = 1;  // an overlay now announces the ad for a second
    play.Advance(0.1s);
    AppHooks.ShowRewardedVideo("here", [](bool) {});
    play.Advance(0.8s);
    EXPECT_TRUE(play.IsShown("ad-loading"));
    EXPECT_FALSE(play.IsShown("test-video"));
    play.Advance(0.5s);
    EXPECT_TRUE(play.IsShown("test-video"));
}

TEST(Ads, BetweenLevelsAreTrackedAsRequestedEvenIfNoneIsReady) {
    ScriptedAds play;
    RecordedEvents recorded;
    auto before = std::exchange(TheAnalytics(), std::make_unique<Listener>(recorded));
    MyFirebase = {};
    MyFirebase.IsFirebaseReady(), recorded.start(true);
    AdSettings settings;
    settings.mediation = 0;
    AllAdsController::Start(settings);
    GameSetting.Ads_On = 1, GameSetting.TimeCallAds = 0;
    for (bool isReady : {false, true}) {
        recorded.events.clear();
        play.network->ready = isReady;
        AppHooks.ShowInterstitial("here", [] {});
        EXPECT_EQ(std::ranges::count(recorded.events, R"(ShowInterstitial_Call {"place":"here"})"), 1) << isReady;
    }
    play.Advance(1s);
    play.network->closed(true);
    TheAnalytics() = std::move(before);
    MyFirebase = {};
}
