/*
 * Holds the table of ad networks and turns the events of an ad into analytics calls. A caller gets
 * a row from FindMediation() and calls Track() on it. Track() picks the event name, and the row's
 * own report function decides whether the placement is sent as data or inside the name. The rows
 * are constants, so a returned pointer stays valid.
 */
#include "ads/Mediation.h"

#include <algorithm>

#include "app/MyFirebase.h"
#include "app/MyFirebaseTracking.h"
#include "state/GameSetting.h"

namespace {
void ReportPlacementAsData(const std::string& eventName, const std::string& placement, bool adWasShown) {
    Json data = Json::Object{{"place", placement}};
    if (adWasShown) data.Set("ads_type", 2);  // the standard ad unit, for both ad formats
    MyFirebase.TrackEvent(eventName, data);
}
void ReportPlacementInName(const std::string& eventName, const std::string& placement, bool) {
    MyFirebaseTracking::ClickViewRewardAds(eventName + placement);
}

// Event names are in the order of AdEvent: requested, unavailable, shown, completed, closed.
constexpr Mediation Mediations[]{
    {.type = 0,
     .name = "AdMob",
     .playDelaySeconds = [] { return GameSetting.TimeCallAds; },
     .rewardedEvents = {"ShowRewardedVideo_Call", "ShowRewardedVideo_Failure", "ShowRewardedVideo_Success",
                        "ShowRewardedVideo_Rewarded_V2", "ShowRewardedVideo_Close_V2"},
     .interstitialEvents = {"ShowInterstitial_Call", "ShowInterstitial_Failure", "ShowInterstitial_Success"},
     .report = &ReportPlacementAsData},
    {.type = 1,
     .name = "IronSource",
     .playDelaySeconds = [] { return 0.0f; },
     .rewardedEvents = {"Load_", nullptr, nullptr, "Reward_", "Close_"},
     .interstitialEvents = {},
     .report = &ReportPlacementInName,
     .reportsEveryClose = true,
     .retryDelaySeconds = 3},
};
}  // namespace

const Mediation* FindMediation(int type) {
    auto found = std::ranges::find(Mediations, type, &Mediation::type);
    return found == std::end(Mediations) ? nullptr : found;
}

// The value of AdEvent is the index into the names, so both must keep the same order. Shown and
// the events after it count as an ad that was shown. For type 1, a completed rewarded ad at "map"
// is reported as "Reward_map".
void Mediation::Track(AdFormat format, AdEvent event, const std::string& placement) const {
    const auto& eventNames = format == AdFormat::Rewarded ? rewardedEvents : interstitialEvents;
    if (const char* eventName = eventNames[static_cast<size_t>(event)])
        report(eventName, placement, event >= AdEvent::Shown);
}
