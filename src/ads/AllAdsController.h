// Plays all ads: rewarded ones, and interstitials between levels. For a rewarded ad, the callback runs once and says
// whether the ad was watched to its end; the caller gives the reward. If the network never reports the end, the
// callback runs only when the next ad is requested. The game is muted while an ad plays.
#pragma once
#include <array>
#include <functional>
#include <optional>
#include <string>

#include "ads/Mediation.h"
#include "state/AppHooks.h"
#include "state/Singleton.h"

class AllAdsController : public Singleton<AllAdsController> {
  public:
    // Turns ads on by installing the functions in AppHooks. If the settings name an unknown network, the game
    // has no ads, and no buttons for them.
    static void Start(const AdSettings& settings);
    const AdSettings& Settings() const { return settings; }
    const char* NetworkName() const { return mediation ? mediation->name : "none"; }

    void ShowRewardedVideo(const std::string& placement, std::function<void(bool watched)> onFinish);
    // Plays an ad if one is loaded, and calls `onBegin` just before. If none is loaded, the game tries once more
    // after Mediation::retryDelaySeconds (0: it doesn't), unless the player is busy by then. Players who have bought
    // anything for money see no interstitials.
    void ShowInterstitial(const std::string& placement, const std::function<void()>& onBegin);
    bool HasActiveRequest() const;  // an ad was requested and isn't over yet
    static bool IsPlayerBusy();     // true if an ad or an offer would interrupt the player

  private:
    struct Request {
        AdFormat format;
        std::string placement;
        std::function<void(bool)> onFinish;
        double startTime;  // real time
    };
    void RequestAd(AdFormat format, const std::string& placement, std::function<void(bool)> onFinish);
    Task LoadAndPlay();
    void Play();
    void EndWithoutAd();  // tells players who asked for an ad that there is none
    void EndRequest(bool watched);
    void Track(AdEvent event) const;  // reports an event of the current request to analytics
    void Preload(AdFormat format);

    AdSettings settings;
    const Mediation* mediation = nullptr;  // see Mediation.h; TheAdNetwork() plays the ads
    std::optional<Request> request;
    int requestNumber = 0;  // identifies the current request, so that late callbacks of earlier ones are ignored
    struct LoadState {
        bool isLoading = false;
        size_t failures = 0;  // in a row
    };
    std::array<LoadState, 2> loadStates;  // by AdFormat
};
