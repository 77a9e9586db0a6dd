// An ad network whose every response is up to the test.
#pragma once
#include "platform/scene/Stage.h"
#include "support/Playthrough.h"
#include "support/ScopedAds.h"

struct ScriptedAdNetwork : AdNetwork {
    void Load(AdFormat format, std::function<void(bool)> callback) override {
        if (format == AdFormat::Rewarded) loads.push_back(TheStage().realTime), answers = std::move(callback);
    }
    bool IsReady(AdFormat) const override { return ready; }
    void Show(AdFormat, std::function<void(bool)> callback) override { closed = std::move(callback); }
    std::vector<double> loads;
    std::function<void(bool)> answers, closed;
    bool ready = false;
};
struct ScriptedAds : Playthrough {
    ScriptedAds() : Playthrough({}) {}
    static ScriptedAdNetwork* Install() {
        TheAdNetwork() = std::make_unique<ScriptedAdNetwork>();
        return dynamic_cast<ScriptedAdNetwork*>(TheAdNetwork().get());
    }
    void Ask() {
        AppHooks.ShowRewardedVideo("here", [this](bool watched) { ends.push_back(watched); });
    }
    ScriptedAdNetwork* network = Install();
    std::vector<bool> ends;
    ScopedAds ads;
};
