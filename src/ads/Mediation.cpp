#include "ads/Mediation.h"

#include <algorithm>

#include "app/MyFirebase.h"
#include "app/MyFirebaseTracking.h"
#include "state/GameSetting.h"

namespace {
void TrackWithPlacement(const std::string& event, const std::string& placement, bool hasBegun) {
    Json data = Json::Object{{"place", placement}};
    if (hasBegun) data.Set("ads_type", 2);
    MyFirebase.TrackEvent(event, data);
}
void TrackInOneName(const std::string& event, const std::string& placement, bool) {
    MyFirebaseTracking::ClickViewRewardAds(event + placement);
}

constexpr Mediation Mediations[]{
    {.type = 0,
     .name = "AdMob",
     .before = [] { return GameSetting.TimeCallAds; },
     .rewardedEvents = {"ShowRewardedVideo_Call", "ShowRewardedVideo_Failure", "ShowRewardedVideo_Success",
                        "ShowRewardedVideo_Rewarded_V2", "ShowRewardedVideo_Close_V2"},
     .interstitialEvents = {"ShowInterstitial_Call", "ShowInterstitial_Failure", "ShowInterstitial_Success"},
     .tell = &TrackWithPlacement},
    {.type = 1,
     .name = "IronSource",
     .before = [] { return 0.0f; },
     .rewardedEvents = {"Load_", nullptr, nullptr, "Reward_", "Close_"},
     .interstitialEvents = {},
     .tell = &TrackInOneName,
     .tellsEveryClose = true,
     .retryDelay = 3},
};
}  // namespace

const Mediation* FindMediation(int type) {
    auto found = std::ranges::find(Mediations, type, &Mediation::type);
    return found == std::end(Mediations) ? nullptr : found;
}

void Mediation::Track(AdFormat format, AdEvent moment, const std::string& placement) const {
    const auto& events = format == AdFormat::Rewarded ? rewardedEvents : interstitialEvents;
    if (const char* event = events[static_cast<size_t>(moment)])
        tell(event, placement, moment >= AdEvent::Shown);
}
