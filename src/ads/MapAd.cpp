#include "ads/MapAd.h"

#include <algorithm>

#include "ads/AdOffer.h"
#include "app/AudioManage.h"
#include "platform/scene/Stage.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Image.h"
#include "popups/Parts.h"
#include "popups/TimeText.h"
#include "popups/Tooltip.h"
#include "state/AdLimits.h"
#include "state/AppHooks.h"

REGISTER_COMPONENT(MapAd);

namespace {
constexpr double CooldownSeconds = 7;  // the button stays hidden this long after an ad's reward popup has closed
double cooldownEnd = 0;
}

void MapAd::StartCooldown() { cooldownEnd = TheStage().realTime + CooldownSeconds; }
bool MapAd::IsCoolingDown() { return TheStage().realTime < cooldownEnd; }
bool MapAd::IsAvailable() { return static_cast<bool>(AppHooks.ShowRewardedVideo); }

void MapAd::Watch(Node& button) {
    if (IsCoolingDown()) return;
    AudioManage::PlayButtonNormalClick();
    if (MapAdLimit.Remaining() > 0) WatchRewardedAd("map");
    else ShowTooltip(Translate("WatchLimit"), button);
}

void MapAd::OnEnable() {
    Refresh();
    Every(RealSeconds(1), "refresh", [this] { Refresh(); });
}

// Makes the button invisible but keeps it active, so that no other button moves under the player's finger.
void MapAd::OnUpdate() {
    constexpr float FadeSeconds = 0.3f;
    node().opacity = IsCoolingDown() ? 0 : std::min(1.0f, node().opacity + StepSeconds / FadeSeconds);
}

void MapAd::Refresh() {
    bool hasAdsLeft = MapAdLimit.Remaining() > 0;
    Get<Image>()->SetPicture(hasAdsLeft ? "map1/bars/button-video" : "map1/bars/button-video-off");
    ShowPart(*this, "video-gem", hasAdsLeft);
    if (hasAdsLeft) SetTextKey(*this, "video-text", "WatchAds");
    else SetText(*this, "video-text", ClockText(SecondsUntilAdReset(), /*withHours=*/true));
}
