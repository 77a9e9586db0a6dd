// The advertising networks that the game supports. They differ in what they report to the statistics and in how long an ad is
// announced. The version file says which one is used.
#pragma once
#include <array>
#include <string>

#include "platform/services/AdNetwork.h"

enum class AdEvent { Requested, Unavailable, Shown, Completed, Closed };

struct Mediation {
    int type;
    const char* name;
    float (*before)();                                              // seconds for which an ad is announced
    std::array<const char*, 5> rewardedEvents, interstitialEvents;  // names of events, by moment; null: not reported
    void (*tell)(const std::string& event, const std::string& place, bool hasBegun);
    bool tellsEveryClose = false;  // even if the ad was watched to its end
    float retryDelay = 0;  // seconds until an ad between levels that wasn't ready is tried again; 0: never

    void Track(AdFormat format, AdEvent moment, const std::string& placement) const;
};

const Mediation* FindMediation(int type);  // null if there is none
