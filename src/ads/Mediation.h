// The ad networks that the web host's version file (app/VersionFile.h) can choose. They are also called mediation
// services, because each of them chooses among the ads of many networks. The choice decides which events the game
// reports to analytics, and how long it waits before an ad. It doesn't change TheAdNetwork(), which loads and plays
// the ads.
#pragma once
#include <array>
#include <string>

#include "platform/services/AdNetwork.h"

// Unavailable: no ad was loaded in time. Completed: the player watched the ad to its end.
enum class AdEvent { Requested, Unavailable, Shown, Completed, Closed };

struct Mediation {
    int type;  // its number in the version file
    const char* name;
    // Seconds for which "Loading …" stays on screen once the ad is ready. A function, because it can be a setting.
    float (*playDelaySeconds)();
    // Names in the analytics, by AdEvent. Events without a name aren't reported.
    std::array<const char*, 5> rewardedEvents, interstitialEvents;
    void (*report)(const std::string& eventName, const std::string& placement, bool adWasShown);  // to the analytics
    bool reportsEveryClose = false;  // AdEvent::Closed is reported even if the ad was watched to its end
    float retryDelaySeconds = 0;  // seconds until an interstitial that wasn't ready is tried again; 0: never

    void Track(AdFormat format, AdEvent event, const std::string& placement) const;
};

const Mediation* FindMediation(int type);  // null if the type is unknown
