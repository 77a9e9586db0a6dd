// A simulated ad network that responds only when the test calls its callbacks.
#pragma once
#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "platform/scene/Stage.h"
#include "support/Playthrough.h"
#include "support/ScopedAds.h"

struct ScriptedAdNetwork : AdNetwork {
    void Load(AdFormat format, std::function<void(bool)> callback) override {
        if (format == AdFormat::Interstitial) return void(++interstitialLoads);
        loadTimes.push_back(TheStage().realTime);
        onLoaded = std::move(callback);
    }
    bool IsReady(AdFormat) const override { return isReady; }
    void Show(AdFormat, std::function<void(AdResult)> callback) override { onClosed = std::move(callback); }
    int interstitialLoads = 0;           // how often Load was called for interstitials; it never answers
    std::vector<double> loadTimes;       // when Load was called for rewarded ads
    std::function<void(bool)> onLoaded;  // takes whether there is an ad
    std::function<void(AdResult)> onClosed;
    bool isReady = false;
};

// Plays the game with this ad network, and records how the ads ended.
struct ScriptedAds : Playthrough {
    ScriptedAds() : Playthrough({}) {}
    static ScriptedAdNetwork* Install() {
        TheAdNetwork() = std::make_unique<ScriptedAdNetwork>();
        return dynamic_cast<ScriptedAdNetwork*>(TheAdNetwork().get());
    }
    void RequestAd() {
        AppHooks.ShowRewardedVideo(/*placement=*/"here", [this](bool watched) { results.push_back(watched); });
    }
    ScriptedAdNetwork* network = Install();
    std::vector<bool> results;  // of all requests that have ended: whether the ad was watched to its end
    ScopedAds ads;              // switches ads on
};
