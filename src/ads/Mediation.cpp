#include "ads/Mediation.h"

#include <algorithm>

#include "app/MyFirebase.h"
#include "app/MyFirebaseTracking.h"
#include "state/GameSetting.h"

namespace {
void TrackWithPlace(const std::string& event, const std::string& place, bool hasBegun) {
    Json data = Json::Object{{"place", place}};
    if (hasBegun) data.Set("ads_type", 2);
    MyFirebase.TrackEvent(event, data);
}
void TrackInOneName(const std::string& event, const std::string& place, bool) {
    MyFirebaseTracking::ClickViewRewardAds(event + place);
}

constexpr Mediation Mediations[]{
    {.type = 0,
     .name = "AdMob",
     .before = [] { return GameSetting.TimeCallAds; },
     .gift = {"ShowRewardedVideo_Call", "ShowRewardedVideo_Failure", "ShowRewardedVideo_Success",
              "ShowRewardedVideo_Rewarded_V2", "ShowRewardedVideo_Close_V2"},
     .between = {"ShowInterstitial_Call", "ShowInterstitial_Failure", "ShowInterstitial_Success"},
     .tell = &TrackWithPlace},
    {.type = 1,
     .name = "IronSource",
     .before = [] { return 0.0f; },
     .gift = {"Load_", nullptr, nullptr, "Reward_", "Close_"},
     .between = {},
     .tell = &TrackInOneName,
     .tellsEveryClose = true,
     .secondTry = 3},
};
}  // namespace

const Mediation* FindMediation(int type) {
    auto found = std::ranges::find(Mediations, type, &Mediation::type);
    return found == std::end(Mediations) ? nullptr : found;
}

void Mediation::Tell(Film format, FilmMoment moment, const std::string& place) const {
    const auto& events = format == Film::ForGift ? gift : between;
    if (const char* event = events[static_cast<size_t>(moment)])
        tell(event, place, moment >= FilmMoment::Shown);
}
