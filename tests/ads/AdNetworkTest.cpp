// How the game deals with ad networks, above all when they fail.
#include <gtest/gtest.h>

#include <algorithm>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "ads/AllAdsController.h"
#include "app/MyFirebase.h"
#include "platform/sound/Sound.h"
#include "platform/storage/KeyValueStore.h"
#include "state/GameSetting.h"
#include "support/RecordedAnalytics.h"
#include "support/SaveScreenshot.h"
#include "support/ScopedAds.h"
#include "support/ScriptedAds.h"

namespace {
// Scripted ads whose analytics events end up in `recorded`. The order of the members matters:
// `recorded` has to exist before the analytics that write to it are installed.
struct TrackedAds : ScriptedAds {
    TrackedAds() {
        // MyFirebase is global, so what earlier tests left in it is cleared before the service
        // starts.
        MyFirebase = {};
        // IsFirebaseReady() starts the analytics service, and the callback reports that it is ready.
        MyFirebase.IsFirebaseReady();
        recorded.startCallback(true);
    }
    ~TrackedAds() {
        // Done in the destructor's body, while `recorded` still exists, because the analytics
        // being replaced refer to it.
        TheAnalytics() = std::move(previousAnalytics);
        MyFirebase = {};
    }
    RecordedEvents recorded;
    std::unique_ptr<Analytics> previousAnalytics =
        std::exchange(TheAnalytics(), std::make_unique<RecordedAnalytics>(recorded));
};
}  // namespace

TEST(Ads, FailedLoadsAreRetriedWithGrowingDelays) {
    ScriptedAds play;
    // 150 steps of half a second are 75 seconds. The expected delays add up to 54, which leaves
    // time for the short waits until each failure is reported.
    for (int i = 0; i < 150; ++i) {
        // Emptied before the call, so that each load fails just once and a callback set during the
        // call isn't lost.
        if (auto callback = std::exchange(play.network->onLoaded, {})) callback(/*loaded=*/false);
        play.Advance(0.5s);
    }
    std::vector<int> delays;
    auto& loadTimes = play.network->loadTimes;
    // Fractions are cut off, so the up to half a second before a failure is reported doesn't
    // count: 3.5 becomes 3. The added 0.01 keeps a rounding error such as 2.999 from becoming 2.
    for (size_t i = 1; i < loadTimes.size(); ++i)
        delays.push_back(static_cast<int>(loadTimes[i] - loadTimes[i - 1] + 0.01));
    EXPECT_EQ(delays, (std::vector{1, 3, 5, 10, 15, 20}));
}

TEST(Ads, BuyersLoadOnlyTheAdsThatTheyCanSee) {
    for (bool hasBought : {false, true}) {
        Playthrough play{{}};
        // The purchase and the scripted network have to be in place before ScopedAds, because the
        // loads are counted right after it.
        if (hasBought) Storage().SetString("NoAds", "OK");
        const ScriptedAdNetwork& network = *ScriptedAds::Install();
        ScopedAds ads;
        // One load is recorded for buyers too; what they save is the interstitial.
        EXPECT_EQ(network.loadTimes.size(), 1);
        EXPECT_EQ(network.interstitialLoads, hasBought ? 0 : 1);
    }
}

TEST(Ads, RequestsFailIfNoAdLoadsInTime) {
    ScriptedAds play;
    play.RequestAd();
    play.Advance(1s);
    SaveScreenshot("loading");
    EXPECT_TRUE(play.IsShown("ad-loading"));
    play.RequestAd();
    // The only result so far belongs to the second request. The first one is still waiting and
    // adds its own below.
    EXPECT_EQ(play.results, std::vector{false}) << "a second request should be refused immediately";
    // Ten seconds after the first request, the game has stopped waiting.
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
    // 91 seconds after the request, with no report from the network.
    play.Advance(90s);
    EXPECT_FALSE(AppHooks.IsAdActive());
    EXPECT_EQ(TheSound().Volume("Master"), 0);    // in decibels: full volume again
    // Copied because the next request gives the network a new callback.
    auto reportEndLate = play.network->onClosed;  // of the first ad
    play.RequestAd();
    EXPECT_EQ(play.results, std::vector{false});  // the first ad counts as not watched
    // Arrives while the second request is under way, and must not be taken for its result either.
    reportEndLate(AdResult::Watched);
    EXPECT_EQ(play.results, std::vector{false}) << "a late report should not call back a second time";
    play.Advance(1s);
    for (int calls = 0; calls < 2; ++calls)
        play.network->onClosed(AdResult::Watched);  // the second call must be ignored
    EXPECT_EQ(play.results, (std::vector{false, true}));
}

TEST(Ads, AnAdThatFailsToPlayDoesNotCountAsClosedByThePlayer) {
    TrackedAds play;
    play.network->isReady = true;
    struct Case {
        AdResult result;
        std::vector<std::string> events;
        bool isPlayerToldToTryLater = false;
    };
    // Each case adds to what must not happen: closing early brings no reward event, and an ad that
    // never played brings no close event either, but a message to the player.
    for (auto& [result, events, isPlayerToldToTryLater] : std::vector<Case>{
             {AdResult::Watched, {"RewardAds_Load_here", "RewardAds_Reward_here", "RewardAds_Close_here"}},
             {AdResult::ClosedEarly, {"RewardAds_Load_here", "RewardAds_Close_here"}},
             {AdResult::NotShown, {"RewardAds_Load_here"}, true}}) {
        // All cases share one game, so what the previous one left is cleared.
        play.recorded.events.clear();
        play.results.clear();
        play.RequestAd();
        play.Advance(1s);
        play.network->onClosed(result);
        play.Advance(1s);
        std::vector<std::string> eventNames;
        // Keeps the name before the first space, so ShowInterstitial_Call {"place":"here"} becomes
        // ShowInterstitial_Call. An event without a space stays whole.
        for (const std::string& event : play.recorded.events)
            eventNames.push_back(event.substr(0, event.find(' ')));
        EXPECT_EQ(eventNames, events);
        EXPECT_EQ(play.results, std::vector{result == AdResult::Watched});
        EXPECT_EQ(play.IsShown("ad-later"), isPlayerToldToTryLater) << events.back();
        EXPECT_EQ(TheSound().Volume("Master"), 0);  // in decibels: full volume again
    }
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
    // Still within the second of "Loading …"; the next step, 1.3 seconds after the request, is
    // past it.
    play.Advance(0.8s);
    EXPECT_TRUE(play.IsShown("ad-loading"));
    EXPECT_FALSE(play.IsShown("test-video"));
    play.Advance(0.5s);
    EXPECT_TRUE(play.IsShown("test-video"));
}

TEST(Ads, AdMobInterstitialRequestsAreTracked) {
    TrackedAds play;
    AdSettings settings;
    settings.mediation = 0;  // AdMob; with IronSource, the default, interstitials aren't tracked
    AllAdsController::Start(settings);
    GameSetting.Ads_On = 1;
    GameSetting.TimeCallAds = 0;
    for (bool isReady : {false, true}) {
        play.recorded.events.clear();
        play.network->isReady = isReady;
        AppHooks.ShowInterstitial("here", [] {});
        // Compares the whole event, so a wrong place would fail as well as a missing or repeated
        // event.
        EXPECT_EQ(std::ranges::count(play.recorded.events, R"(ShowInterstitial_Call {"place":"here"})"), 1)
            << "a request " << (isReady ? "with" : "without") << " a loaded ad should be tracked once";
    }
    play.Advance(1s);
    // The last pass had an ad ready, which is ended here so that it isn't left open.
    play.network->onClosed(AdResult::Watched);
}
