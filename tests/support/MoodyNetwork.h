// An ad network whose every response is up to the test.
#pragma once
#include "platform/scene/Stage.h"
#include "support/Films.h"
#include "support/Playthrough.h"

struct MoodyNetwork : AdNetwork {
    void Load(Film film, std::function<void(bool)> callback) override {
        // Only loads for gifts are recorded; a newer one replaces the callback of the last.
        if (film == Film::ForGift) loads.push_back(TheStage().realTime), answers = std::move(callback);
    }
    bool IsReady(Film) const override { return ready; }
    void Show(Film, std::function<void(bool)> callback) override { closed = std::move(callback); }
    std::vector<double> loads;
    std::function<void(bool)> answers, closed;
    bool ready = false;
};
struct Moody : Playthrough {
    Moody() : Playthrough({}) {}
    static MoodyNetwork* Install() {
        TheAdNetwork() = std::make_unique<MoodyNetwork>();
        // The global pointer keeps ownership; this one is only for access.
        return dynamic_cast<MoodyNetwork*>(TheAdNetwork().get());
    }
    void Ask() {
        AppHooks.ShowRewardedVideo("here", [this](bool watched) { ends.push_back(watched); });
    }
    // Must stay declared before `films`: members are initialised in this order, so the network is
    // installed before Films starts the ads. Once Films is destroyed, this pointer is no longer
    // valid.
    MoodyNetwork* network = Install();
    std::vector<bool> ends;
    Films films;
};
