// Plays every ad in the game: those that the player watches for a reward, and those between levels. The caller is told once
// whether the ad was watched, and gives the reward itself. The game is silent meanwhile.
#pragma once
#include <array>
#include <optional>
#include <string>

#include "ads/Mediation.h"
#include "state/AppHooks.h"
#include "state/Singleton.h"

class AllAdsController : public Singleton<AllAdsController> {
  public:
    // Turns ads on. With an unknown network the game has none, and no button mentions them.
    static void Start(const AdSettings& settings);
    const AdSettings& Settings() const { return settings; }
    const char* NameOfNetwork() const { return mediation ? mediation->name : "none"; }

    void ShowRewardedVideo(const std::string& placement, std::function<void(bool watched)> onFinish);
    // Plays one only if it is loaded, or loads soon and the player isn't busy by then.
    void ShowInterstitial(const std::string& placement, const std::function<void()>& onBegin);
    bool IsPlaying() const;      // or about to
    static bool IsPlayerBusy();  // the player is doing something that no ad should interrupt

  private:
    struct Request {
        AdFormat format;
        std::string placement;
        std::function<void(bool)> onFinish;
        double since;  // real time
    };
    void RequestAd(AdFormat format, const std::string& placement, std::function<void(bool)> onFinish);
    Task LoadAndPlay();
    void Play();
    void End(bool watched);
    void Track(AdEvent moment) const;
    void Preload(AdFormat format);

    AdSettings settings;
    const Mediation* mediation = nullptr;
    std::optional<Request> request;
    int requestNumber = 0;  // how often; also the number of the current request
    struct Supply {
        bool loading = false;
        size_t failures = 0;  // in a row
    };
    std::array<Supply, 2> supplies;  // by kind of ad
};
