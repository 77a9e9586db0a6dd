#include "ads/AllAdsController.h"

#include <algorithm>
#include <utility>

#include "ads/AdOffer.h"
#include "ads/TestVideo.h"
#include "app/ProcessLoading.h"
#include "platform/scene/Stage.h"
#include "platform/sound/Sound.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Input.h"
#include "popups/TutorialSpotlight.h"
#include "popups/UIPopup.h"
#include "state/GameSetting.h"
#include "state/Restaurants.h"
#include "state/StoredKeys.h"

REGISTER_COMPONENT(AllAdsController);

namespace {
// IronSource, if the web host's version file chooses no ad network. Mediation.h explains how this differs from
// TheAdNetwork().
constexpr int DefaultMediation = 1;
constexpr float MaxLoadSeconds = 9;  // the longest time that the player waits for an ad to load
// An interstitial opens this long after the player's tap at the earliest. Otherwise, the second of two quick taps on
// "Continue" would press a button of the ad and open the advertiser's page.
constexpr float InterstitialDelaySeconds = 0.6f;
constexpr float MaxAdSeconds = 90;  // after this, the game stops waiting for the network to report the end of an ad
// How long to wait after one failed load, after two in a row and so on. (Mediation::retryDelaySeconds is about
// showing an ad, not loading it.)
constexpr std::array<float, 7> LoadRetrySeconds{1, 3, 5, 10, 15, 20, 30};

void Mute(bool muted) { TheSound().SetVolume("Master", muted ? -80.0f : 0.0f); }  // decibels
}  // namespace

void AllAdsController::Start(const AdSettings& settings) {
    auto controller = Instance();
    controller->settings = settings;
    controller->mediation = FindMediation(settings.mediation.value_or(DefaultMediation));
    if (!controller->mediation) {
        AppHooks.ShowRewardedVideo = {};
        AppHooks.ShowInterstitial = {};
        AppHooks.OfferAdAfterShop = {};
        return;
    }
    if (!TheAdNetwork()) TheAdNetwork() = MakeTestAdNetwork();  // automated tests install their own
    for (AdFormat format : {AdFormat::Rewarded, AdFormat::Interstitial}) controller->Preload(format);
    AppHooks.ShowRewardedVideo = [](const std::string& placement, std::function<void(bool)> onFinish) {
        Instance()->ShowRewardedVideo(placement, std::move(onFinish));
    };
    AppHooks.ShowInterstitial = [](const std::string& placement, const std::function<void()>& onBegin) {
        Instance()->ShowInterstitial(placement, onBegin);
    };
    AppHooks.OfferAdAfterShop = &OfferAdAfterShop;
    AppHooks.IsAdActive = [] {
        auto instance = Instance();  // null while the program shuts down
        return instance && instance->HasActiveRequest();
    };
}

void AllAdsController::ShowRewardedVideo(const std::string& placement, std::function<void(bool)> onFinish) {
    if (HasActiveRequest() || TheInput().isStrayTap) return onFinish(false);  // the player has tapped twice
    mediation->Track(AdFormat::Rewarded, AdEvent::Requested, placement);
    RequestAd(AdFormat::Rewarded, placement, std::move(onFinish));
}

void AllAdsController::ShowInterstitial(const std::string& placement, const std::function<void()>& onBegin) {
    // Any purchase for money ends the interstitials.
    if (HasActiveRequest() || Storage().HasKey(NoAdsKey) || !GameSetting.Ads_On) return;
    mediation->Track(AdFormat::Interstitial, AdEvent::Requested, placement);
    auto show = [this, placement, onBegin] {
        const bool isReady = TheAdNetwork()->IsReady(AdFormat::Interstitial);
        if (isReady) {
            onBegin();
            RequestAd(AdFormat::Interstitial, placement, [](bool) {});
        }
        return isReady;
    };
    if (show()) return;
    Preload(AdFormat::Interstitial);
    auto showLater = [this, show] {
        const bool hasPaidMeanwhile = Storage().HasKey(NoAdsKey);
        if (!HasActiveRequest() && !IsPlayerBusy() && !hasPaidMeanwhile) show();
    };
    if (mediation->retryDelaySeconds > 0)
        After(RealSeconds(mediation->retryDelaySeconds), "show later", showLater);
}

bool AllAdsController::IsPlayerBusy() {
    // ProcessLoading::Instance() is null unless a loading screen is shown.
    return IsAnyPopupOpen() || ProcessLoading::Instance() || IsPlayerInKitchen() ||
           !TheStage().Root().GetAllActive<TutorialSpotlight>().empty();
}

bool AllAdsController::HasActiveRequest() const {
    return request && TheStage().realTime - request->startTime < MaxAdSeconds;
}

void AllAdsController::RequestAd(AdFormat format, const std::string& placement,
                                 std::function<void(bool)> onFinish) {
    EndRequest(/*watched=*/false);  // the network may never have reported the end of the last ad
    request = {format, placement, std::move(onFinish), TheStage().realTime};
    ++requestNumber;
    Run(LoadAndPlay());
}

// Shows the popup "Loading …" until the ad plays, unless it can play at once.
Task AllAdsController::LoadAndPlay() {
    const AdFormat format = request->format;
    const float minDelay = format == AdFormat::Interstitial ? InterstitialDelaySeconds : 0;
    const float delay = std::max(minDelay, mediation->playDelaySeconds());
    Ref<UIPopup> loadingPopup;
    if (delay > 0 || !TheAdNetwork()->IsReady(format)) loadingPopup = OpenPopup("ad-loading");
    if (!TheAdNetwork()->IsReady(format)) Preload(format);
    const double deadline = request->startTime + MaxLoadSeconds;
    std::function<bool()> isReadyOrLate = [format, deadline] {
        return TheAdNetwork()->IsReady(format) || TheStage().realTime >= deadline;
    };
    co_await Until(isReadyOrLate);
    co_await RealSeconds(delay);
    if (loadingPopup) loadingPopup->HidePopup();
    Play();
}

void AllAdsController::Play() {
    const AdFormat format = request->format;
    if (!TheAdNetwork()->IsReady(format)) {
        Track(AdEvent::Unavailable);
        EndWithoutAd();
        return;
    }
    Track(AdEvent::Shown);
    Mute(true);
    // In case the network never reports the end of the ad. Otherwise EndRequest() cancels this call.
    After(RealSeconds(MaxAdSeconds), "unmute", [] { Mute(false); });
    TheAdNetwork()->Show(format, [controller = Ref(this), number = requestNumber](AdResult result) {
        if (!controller || !controller->request || controller->requestNumber != number)
            return;  // this request has already ended
        if (result == AdResult::NotShown) return controller->EndWithoutAd();
        const bool watched = result == AdResult::Watched;
        if (watched) controller->Track(AdEvent::Completed);
        if (!watched || controller->mediation->reportsEveryClose) controller->Track(AdEvent::Closed);
        controller->EndRequest(watched);
    });
}

void AllAdsController::EndWithoutAd() {
    const AdFormat format = request->format;
    EndRequest(/*watched=*/false);
    if (format == AdFormat::Rewarded) OpenPopup("ad-later");
}

void AllAdsController::EndRequest(bool watched) {
    if (!request) return;
    Cancel("unmute");
    Mute(false);
    Request ended = std::move(*request);
    request.reset();
    Preload(ended.format);
    ended.onFinish(watched);
    if (watched) Storage().Flush();  // phones often end a game that is covered by an ad
}

void AllAdsController::Track(AdEvent event) const {
    mediation->Track(request->format, event, request->placement);
}

// Loads an ad, unless one of this format is ready or loading. After a failure, tries again with growing delays; a
// new call doesn't wait for them.
void AllAdsController::Preload(AdFormat format) {
    // Buyers see no interstitials, and networks pay less for games that don't show what they load.
    if (format == AdFormat::Interstitial && Storage().HasKey(NoAdsKey)) return;
    LoadState& state = loadStates[static_cast<size_t>(format)];
    const std::string retryCall = format == AdFormat::Rewarded ? "reload rewarded" : "reload interstitial";
    if (state.isLoading || TheAdNetwork()->IsReady(format)) return;
    Cancel(retryCall);
    state.isLoading = true;
    TheAdNetwork()->Load(format, [controller = Ref(this), format, &state, retryCall](bool loaded) {
        if (!controller) return;
        state.isLoading = false;
        if (loaded) return void(state.failures = 0);
        float delay = LoadRetrySeconds[std::min(state.failures++, LoadRetrySeconds.size() - 1)];
        controller->After(RealSeconds(delay), retryCall, [controller, format] { controller->Preload(format); });
    });
}
