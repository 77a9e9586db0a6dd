// Every film of the game: those the player watches for a gift, and those between levels. Who asks for one is told once
// whether it was watched, and gives the gift himself. Meanwhile the game is silent.
#pragma once
#include <array>
#include <optional>
#include <string>

#include "ads/Mediation.h"
#include "state/Outside.h"
#include "state/Singleton.h"

class AllAdsController : public Singleton<AllAdsController> {
  public:
    // From now on the game has films. With a network that nobody knows it has none, and no button mentions them.
    static void Start(const AdSettings& settings);
    const AdSettings& Settings() const { return settings; }
    const char* NameOfNetwork() const { return mediation ? mediation->name : "none"; }

    void ShowRewardedVideo(const std::string& place, std::function<void(bool watched)> onFinish);
    // Only if one is there, or comes soon and disturbs nobody then.
    void ShowInterstitial(const std::string& place, const std::function<void()>& begins);
    bool IsPlaying() const;      // or about to
    static bool IsPlayerBusy();  // he has gone on to something else, which no film interrupts

  private:
    struct Request {
        Film film;
        std::string place;
        std::function<void(bool)> onFinish;
        double since;  // real time
    };
    void Ask(Film film, const std::string& place, std::function<void(bool)> onFinish);
    Task Bring();
    void Play();
    void End(bool watched);
    void Tell(FilmMoment moment) const;
    void Preload(Film film);

    AdSettings settings;
    const Mediation* mediation = nullptr;
    std::optional<Request> request;
    int asked = 0;  // how often; the number of the request
    struct Supply {
        bool loading = false;
        size_t failures = 0;  // in a row
    };
    std::array<Supply, 2> supplies;  // by film
};
