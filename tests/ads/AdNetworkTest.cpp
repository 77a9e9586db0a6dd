// How the game deals with ad networks, above all when they fail.
#include <gtest/gtest.h>

#include <algorithm>
#include <memory>
#include <utility>
#include <vector>

#include "ads/AllAdsController.h"
#include "app/MyFirebase.h"
#include "platform/sound/Sound.h"
#include "state/GameSetting.h"
#include "support/RecordedAnalytics.h"
#include "support/SaveScreenshot.h"
#include "support/ScopedAds.h"
#include "support/ScriptedAds.h"

TEST(Ads, FailedLoadsAreRetriedWithGrowingDelays) {
    ScriptedAds play;
    for (int i = 0; i < 150; ++i) {
        if (auto callback = std::exchange(play.network->onLoaded, {})) callback(/*loaded=*/false);
        play.Advance(0.5s);
    }
    std::vector<int> delays;
    auto& loadTimes = play.network->loadTimes;
    for (size_t i = 1; i < loadTimes.size(); ++i)
        delays.push_back(static_cast<int>(loadTimes[i] - loadTimes[i - 1] + 0.01));
    EXPECT_EQ(delays, (std::vector{1, 3, 5, 10, 15, 20}));
}

TEST(Ads, RequestsFailIfNoAdLoadsInTime) {
    ScriptedAds play;
    play.RequestAd();
    play.Advance(1s);
    SaveScreenshot("loading");
    EXPECT_TRUE(play.IsShown("ad-loading"));
    play.RequestAd();
    EXPECT_EQ(play.results, std::vector{false}) << "a second request should be refused immediately";
    play.Advance(9s);
    SaveScreenshot("no-ad");
    EXPECT_EQ(play.results, (std::vector{false, false}));
    EXPECT_TRUE(play.IsShown("ad-later"));
    EXPECT_FALSE(AppHooks.IsAdActive());
}

TEST(Ads, AdsThatNeverEndAreGivenUp) {
    ScriptedAds play;
    play.network->isReady = true;
    play.RequestAd();
    play.Advance(1s);
    EXPECT_TRUE(AppHooks.IsAdActive());
    play.Advance(90s);
    EXPECT_FALSE(AppHooks.IsAdActive());
    EXPECT_EQ(TheSound().Volume("Master"), 0);    // in decibels: full volume again
    auto reportEndLate = play.network->onClosed;  // of the first ad
    play.RequestAd();
    EXPECT_EQ(play.results, std::vector{false});  // the first ad counts as not watched
    reportEndLate(/*watched=*/true);
    EXPECT_EQ(play.results, std::vector{false}) << "a late report should not call back a second time";
    play.Advance(1s);
    for (int calls = 0; calls < 2; ++calls) play.network->onClosed(true);  // the second call must be ignored
    EXPECT_EQ(play.results, (std::vector{false, true}));
}

TEST(Ads, OnlyKnownNetworksShowAds) {
    Playthrough play{{}};
    ScopedAds ads;
    AdSettings settings;
    settings.mediation = 5;  // no such network
    AllAdsController::Start(settings);
    EXPECT_FALSE(AppHooks.ShowRewardedVideo);
    settings.mediation = 0;  // AdMob
    AllAdsController::Start(settings);
    ASSERT_TRUE(AppHooks.ShowRewardedVideo);
    GameSetting.TimeCallAds = 1;  // from now on, "Loading …" is shown for a second before each ad
    play.Advance(0.1s);
    AppHooks.ShowRewardedVideo("here", [](bool) {});
    play.Advance(0.8s);
    EXPECT_TRUE(play.IsShown("ad-loading"));
    EXPECT_FALSE(play.IsShown("test-video"));
    play.Advance(0.5s);
    EXPECT_TRUE(play.IsShown("test-video"));
}

TEST(Ads, AdMobInterstitialRequestsAreTracked) {
    ScriptedAds play;
    RecordedEvents recorded;
    auto previousAnalytics = std::exchange(TheAnalytics(), std::make_unique<RecordedAnalytics>(recorded));
    MyFirebase = {};
    // IsFirebaseReady() starts the analytics service, and the callback reports that it is ready.
    MyFirebase.IsFirebaseReady();
    recorded.startCallback(true);
    AdSettings settings;
    settings.mediation = 0;  // AdMob; with IronSource, the default, interstitials aren't tracked
    AllAdsController::Start(settings);
    GameSetting.Ads_On = 1;
    GameSetting.TimeCallAds = 0;
    for (bool isReady : {false, true}) {
        recorded.events.clear();
        play.network->isReady = isReady;
        AppHooks.ShowInterstitial("here", [] {});
        EXPECT_EQ(std::ranges::count(recorded.events, R"(ShowInterstitial_Call {"place":"here"})"), 1)
            << "a request " << (isReady ? "with" : "without") << " a loaded ad should be tracked once";
    }
    play.Advance(1s);
    play.network->onClosed(true);
    TheAnalytics() = std::move(previousAnalytics);
    MyFirebase = {};
}
