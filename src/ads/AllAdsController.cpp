#include "ads/AllAdsController.h"

#include "ads/AdOffer.h"
#include "ads/TestVideo.h"
#include "app/ProcessLoading.h"
#include "platform/scene/Stage.h"
#include "platform/sound/Sound.h"
#include "platform/storage/KeyValueStore.h"
#include "popups/TutorialSpotlight.h"
#include "popups/UIPopup.h"
#include "state/GameSetting.h"
#include "state/Restaurants.h"

REGISTER_COMPONENT(AllAdsController);

namespace {
constexpr int DefaultNetwork = 1;   // network if the version file names none
constexpr float LoadTimeout = 9;    // seconds that the player waits for an ad to load
constexpr float MaxAdSeconds = 90;  // limits the harm if a network never reports the end
constexpr std::array<float, 7> RetryDelays{1, 3, 5, 10, 15, 20, 30};

void Mute(bool silent) { TheSound().SetVolume("Master", silent ? -80.0f : 0.0f); }
}  // namespace

void AllAdsController::Start(const AdSettings& settings) {
    auto controller = Instance();
    controller->settings = settings;
    controller->mediation = FindMediation(settings.mediation.value_or(DefaultNetwork));
    if (!controller->mediation) {
        AppHooks.ShowRewardedVideo = {}, AppHooks.ShowInterstitial = {}, AppHooks.OfferAdAfterShop = {};
        return;
    }
    if (!TheAdNetwork()) TheAdNetwork() = MakeTestNetwork();
    for (AdFormat format : {AdFormat::Rewarded, AdFormat::Interstitial}) controller->Preload(format);
    AppHooks.ShowRewardedVideo = [](const std::string& placement, std::function<void(bool)> onFinish) {
        Instance()->ShowRewardedVideo(placement, std::move(onFinish));
    };
    AppHooks.ShowInterstitial = [](const std::string& placement, const std::function<void()>& onBegin) {
        Instance()->ShowInterstitial(placement, onBegin);
    };
    AppHooks.OfferAdAfterShop = &OfferAdAfterShop;
    AppHooks.IsAdPlaying = [] {
        auto instance = Instance();  // null while the program shuts down
        return instance && instance->IsPlaying();
    };
}

void AllAdsController::ShowRewardedVideo(const std::string& placement, std::function<void(bool)> onFinish) {
    if (IsPlaying()) return onFinish(false);  // a second tap
    mediation->Track(AdFormat::Rewarded, AdEvent::Requested, placement);
    RequestAd(AdFormat::Rewarded, placement, std::move(onFinish));
}

void AllAdsController::ShowInterstitial(const std::string& placement, const std::function<void()>& onBegin) {
    if (IsPlaying() || Storage().HasKey("NoAds") || !GameSetting.Ads_On) return;
    mediation->Track(AdFormat::Interstitial, AdEvent::Requested, placement);
    auto show = [this, placement, onBegin] {
        const bool isReady = TheAdNetwork()->IsReady(AdFormat::Interstitial);
        if (isReady) onBegin(), RequestAd(AdFormat::Interstitial, placement, [](bool) {});
        return isReady;
    };
    if (show()) return;
    Preload(AdFormat::Interstitial);
    auto showLate = [this, show] {
        if (!IsPlaying() && !IsPlayerBusy()) show();
    };
    if (mediation->retryDelay > 0) After(mediation->retryDelay, "second try", showLate, Time::Real);
}

bool AllAdsController::IsPlayerBusy() {
    return IsAnyPopupOpen() || ProcessLoading::Instance() || IsPlayerInKitchen() ||
           !TheStage().Root().GetAll<TutorialSpotlight>(false).empty();
}

bool AllAdsController::IsPlaying() const {
    return request && TheStage().realTime - request->since < MaxAdSeconds;
}

void AllAdsController::RequestAd(AdFormat format, const std::string& placement,
                                 std::function<void(bool)> onFinish) {
    End(false);  // in case the end of the last one was never reported
    request = {format, placement, std::move(onFinish), TheStage().realTime};
    ++requestNumber;
    Run(LoadAndPlay());
}

// Shows a veil with a rolling donut until the ad plays.
Task AllAdsController::LoadAndPlay() {
    const AdFormat format = request->format;
    const float before = mediation->before();
    Ref<UIPopup> veil;
    if (before > 0 || !TheAdNetwork()->IsReady(format)) veil = OpenPopup("ad-loading");
    if (!TheAdNetwork()->IsReady(format)) Preload(format);
    const double deadline = request->since + LoadTimeout;
    std::function<bool()> isOver = [format, deadline] {
        return TheAdNetwork()->IsReady(format) || TheStage().realTime >= deadline;
    };
    co_await Until(isOver);
    co_await RealSeconds(before);
    if (veil) veil->HidePopup();
    Play();
}

void AllAdsController::Play() {
    const AdFormat format = request->format;
    if (!TheAdNetwork()->IsReady(format)) {
        Track(AdEvent::Unavailable);
        End(false);
        if (format == AdFormat::Rewarded) OpenPopup("ad-later");
        return;
    }
    Track(AdEvent::Shown);
    Mute(true);
    After(
        MaxAdSeconds, "sound", [] { Mute(false); }, Time::Real);
    TheAdNetwork()->Show(format, [controller = Ref(this), number = requestNumber](bool watched) {
        if (!controller || !controller->request || controller->requestNumber != number)
            return;  // already reported
        if (watched) controller->Track(AdEvent::Completed);
        if (!watched || controller->mediation->tellsEveryClose) controller->Track(AdEvent::Closed);
        controller->End(watched);
    });
}

void AllAdsController::End(bool watched) {
    if (!request) return;
    Cancel("sound");
    Mute(false);
    Request ended = std::move(*request);
    request.reset();
    Preload(ended.format);
    ended.onFinish(watched);
    if (watched) Storage().Flush();  // many phones end a game while an ad covers it
}

void AllAdsController::Track(AdEvent moment) const {
    mediation->Track(request->format, moment, request->placement);
}

// Keeps one ad of each kind loaded. Failed loads are retried with growing delays; asking for an ad retries immediately.
void AllAdsController::Preload(AdFormat format) {
    Supply& supply = supplies[static_cast<size_t>(format)];
    const std::string taskName = format == AdFormat::Rewarded ? "load one for a gift" : "load one between levels";
    if (supply.loading || TheAdNetwork()->IsReady(format)) return;
    Cancel(taskName);
    supply.loading = true;
    TheAdNetwork()->Load(format, [controller = Ref(this), format, &supply, taskName](bool loaded) {
        if (!controller) return;
        supply.loading = false;
        if (loaded) return void(supply.failures = 0);
        float wait = RetryDelays[std::min(supply.failures++, RetryDelays.size() - 1)];
        controller->After(
            wait, taskName, [controller, format] { controller->Preload(format); }, Time::Real);
    });
}
