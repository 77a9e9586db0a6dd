/*
 * Drives the map's ad button from two states. The films left today are polled once a second and
 * decide picture and text, while a rest period hides the button and blocks taps. The end of the
 * rest is one value for all instances, so the static methods need no object.
 */
#include "ads/MapFilm.h"

#include "ads/FilmGift.h"
#include "app/AudioManage.h"
#include "platform/scene/Stage.h"
#include "platform/text/Language.h"
#include "platform/widgets/Image.h"
#include "popups/Note.h"
#include "popups/Parts.h"
#include "popups/TimeText.h"
#include "state/AppHooks.h"
#include "state/FilmsToday.h"

REGISTER_COMPONENT(MapFilm);

namespace {
constexpr double CooldownSeconds = 7;
double cooldownEnd = 0;
}

// Each call starts the rest anew: called at 100 and 103 seconds, it ends at 110.
void MapFilm::Rest() { cooldownEnd = TheStage().realTime + CooldownSeconds; }
bool MapFilm::IsResting() { return TheStage().realTime < cooldownEnd; }
bool MapFilm::IsThere() { return static_cast<bool>(AppHooks.ShowRewardedVideo); }

void MapFilm::Watch(Node& button) {
    if (IsResting()) return;
    AudioManage::PlayButtonNormalClick();
    if (FilmsOfMap.Left() > 0) WatchForGift("map");
    else ShowNote(Translate("WatchLimit"), button);
}

void MapFilm::OnEnable() {
    ShowLeft();
    Every(
        1, "left", [this] { ShowLeft(); }, Time::Real);
}

// Opacity alone doesn't stop taps, so Watch() checks IsResting() as well.
void MapFilm::OnUpdate() { node().opacity = IsResting() ? 0.0f : 1.0f; }

void MapFilm::ShowLeft() {
    bool hasAdsLeft = FilmsOfMap.Left() > 0;
    Get<Image>()->Show(hasAdsLeft ? "map1/bars/button-video" : "map1/bars/button-video-off");
    ShowPart(*this, "video-gem", hasAdsLeft);
    if (hasAdsLeft) SetTerm(*this, "video-text", "Free");
    else SetText(*this, "video-text", ClockText(SecondsToNewFilms(), true));
}
