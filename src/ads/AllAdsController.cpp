#include "ads/AllAdsController.h"

#include "ads/FilmGift.h"
#include "ads/TestVideo.h"
#include "app/ProcessLoading.h"
#include "platform/scene/Stage.h"
#include "platform/sound/Sound.h"
#include "platform/store/KeyValueStore.h"
#include "popups/LessonLight.h"
#include "popups/UIPopup.h"
#include "state/GameSetting.h"
#include "state/Restaurants.h"

REGISTER_COMPONENT(AllAdsController);

namespace {
constexpr int Usual = 1;           // network if the version file names none
constexpr float Patience = 9;      // seconds that the player waits for an ad to load
constexpr float LongestFilm = 90;  // seconds; limits the harm if a network never reports the end
constexpr std::array<float, 7> TryAgainAfter{1, 3, 5, 10, 15, 20, 30};

void Silence(bool silent) { TheSound().SetVolume("Master", silent ? -80.0f : 0.0f); }
}  // namespace

void AllAdsController::Start(const AdSettings& settings) {
    auto films = Instance();
    films->settings = settings;
    films->mediation = FindMediation(settings.mediation.value_or(Usual));
    if (!films->mediation) {
        Outside.ShowRewardedVideo = {}, Outside.ShowInterstitial = {}, Outside.OfferFilmAfterShop = {};
        return;
    }
    if (!TheAdNetwork()) TheAdNetwork() = MakeTestNetwork();
    for (Film film : {Film::ForGift, Film::BetweenLevels}) films->Preload(film);
    Outside.ShowRewardedVideo = [](const std::string& place, std::function<void(bool)> onFinish) {
        Instance()->ShowRewardedVideo(place, std::move(onFinish));
    };
    Outside.ShowInterstitial = [](const std::string& place, const std::function<void()>& begins) {
        Instance()->ShowInterstitial(place, begins);
    };
    Outside.OfferFilmAfterShop = &OfferFilmAfterShop;
    Outside.IsFilmPlaying = [] {
        auto now = Instance();  // null while the program shuts down
        return now && now->IsPlaying();
    };
}

void AllAdsController::ShowRewardedVideo(const std::string& place, std::function<void(bool)> onFinish) {
    if (IsPlaying()) return onFinish(false);  // a second tap
    mediation->Tell(Film::ForGift, FilmMoment::Asked, place);
    Ask(Film::ForGift, place, std::move(onFinish));
}

void AllAdsController::ShowInterstitial(const std::string& place, const std::function<void()>& begins) {
    if (IsPlaying() || Store().HasKey("NoAds") || !GameSetting.Ads_On) return;
    mediation->Tell(Film::BetweenLevels, FilmMoment::Asked, place);
    auto show = [this, place, begins] {
        const bool isReady = TheAdNetwork()->IsReady(Film::BetweenLevels);
        if (isReady) begins(), Ask(Film::BetweenLevels, place, [](bool) {});
        return isReady;
    };
    if (show()) return;
    Preload(Film::BetweenLevels);
    auto showLate = [this, show] {
        if (!IsPlaying() && !IsPlayerBusy()) show();
    };
    if (mediation->secondTry > 0) After(mediation->secondTry, "second try", showLate, Time::Real);
}

bool AllAdsController::IsPlayerBusy() {
    return IsAnyPopupOpen() || ProcessLoading::Instance() || IsPlayerInKitchen() ||
           !TheStage().Root().GetAll<LessonLight>(false).empty();
}

bool AllAdsController::IsPlaying() const {
    return request && TheStage().realTime - request->since < LongestFilm;
}

void AllAdsController::Ask(Film film, const std::string& place, std::function<void(bool)> onFinish) {
    End(false);  // in case the end of the last one was never reported
    request = {film, place, std::move(onFinish), TheStage().realTime};
    ++asked;
    Run(Bring());
}

// Shows a veil with a rolling donut until the ad plays.
Task AllAdsController::Bring() {
    const Film film = request->film;
    const float before = mediation->before();
    Ref<UIPopup> veil;
    if (before > 0 || !TheAdNetwork()->IsReady(film)) veil = OpenPopup("film-loading");
    if (!TheAdNetwork()->IsReady(film)) Preload(film);
    const double latest = request->since + Patience;
    std::function<bool()> isOver = [film, latest] {
        return TheAdNetwork()->IsReady(film) || TheStage().realTime >= latest;
    };
    co_await Until(isOver);
    co_await RealSeconds(before);
    if (veil) veil->HidePopup();
    Play();
}

void AllAdsController::Play() {
    const Film film = request->film;
    if (!TheAdNetwork()->IsReady(film)) {
        Tell(FilmMoment::Missing);
        End(false);
        if (film == Film::ForGift) OpenPopup("film-later");
        return;
    }
    Tell(FilmMoment::Shown);
    Silence(true);
    After(
        LongestFilm, "sound", [] { Silence(false); }, Time::Real);
    TheAdNetwork()->Show(film, [films = Ref(this), number = asked](bool watched) {
        if (!films || !films->request || films->asked != number) return;  // already reported
        if (watched) films->Tell(FilmMoment::Watched);
        if (!watched || films->mediation->tellsEveryClose) films->Tell(FilmMoment::Closed);
        films->End(watched);
    });
}

void AllAdsController::End(bool watched) {
    if (!request) return;
    Cancel("sound");
    Silence(false);
    Request ended = std::move(*request);
    request.reset();
    Preload(ended.film);
    ended.onFinish(watched);
    if (watched) Store().Flush();  // many phones end a game while an ad covers it
}

void AllAdsController::Tell(FilmMoment moment) const {
    mediation->Tell(request->film, moment, request->place);
}

// Keeps one ad of each kind loaded. Failed loads are retried with growing delays; asking for an ad retries immediately.
void AllAdsController::Preload(Film film) {
    Supply& supply = supplies[static_cast<size_t>(film)];
    const std::string again = film == Film::ForGift ? "load one for a gift" : "load one between levels";
    if (supply.loading || TheAdNetwork()->IsReady(film)) return;
    Cancel(again);
    supply.loading = true;
    TheAdNetwork()->Load(film, [films = Ref(this), film, &supply, again](bool loaded) {
        if (!films) return;
        supply.loading = false;
        if (loaded) return void(supply.failures = 0);
        float wait = TryAgainAfter[std::min(supply.failures++, TryAgainAfter.size() - 1)];
        films->After(
            wait, again, [films, film] { films->Preload(film); }, Time::Real);
    });
}
