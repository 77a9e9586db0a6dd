// Hooks through which a folder calls functions of folders that it must not include. Assigning a function installs
// it: `AppHooks.HasInternet = &SkeletonIRVExample::HasInternet`. Calling a hook without a function does nothing and
// returns the default value of its result type, such as false or 0.
#pragma once
#include <functional>
#include <optional>
#include <string>
#include <utility>

template <class Result, class... Args>
class Hook {
  public:
    template <class F>
    Hook& operator=(F newFunction) {
        function = std::move(newFunction);
        return *this;
    }
    Result operator()(Args... args) const { return function ? function(args...) : Result(); }
    explicit operator bool() const { return function != nullptr; }  // whether it is installed

  private:
    std::function<Result(Args...)> function;
};

// The game's ids for the ad networks, and which network it uses. They come from the web host's version file. A field
// is empty if the game has never received it.
struct AdSettings {
    std::optional<std::string> interstitial, reward, ironSource;
    std::optional<int> mediation;  // 0 AdMob, 1 IronSource
};

struct AppHooksState {
    Hook<bool> HasInternet;
    Hook<void, const std::string&, const std::string&> SetUserProperty;  // for analytics: name, value
    Hook<void> RedrawTopBarMap, RedrawMiniTopbar;  // update the coins and gems in these bars, if they are open
    Hook<void, int> OfferGems;                     // offers to buy gems; the number is how many are missing
    // Offers to pay gems in place of missing coins. The first argument is the price in coins. If the player
    // agrees, the callback gets the coins and gems to pay in place of that price.
    Hook<void, int, std::function<void(int coins, int gems)>> OfferConversion;
    Hook<void, const AdSettings&> StartAds;
    // Shows an ad between levels. The string says where, for analytics; the callback runs if an ad starts.
    Hook<void, const std::string&, std::function<void()>> ShowInterstitial;
    // Shows an ad for a reward. The string says where, for analytics; the callback runs when the ad ends or can't be
    // shown. If this hook isn't installed, the buttons for such ads are hidden.
    Hook<void, const std::string&, std::function<void(bool watched)>> ShowRewardedVideo;
    Hook<bool> IsAdActive;        // an ad is loading or playing, so nothing may open behind it
    Hook<void> OfferAdAfterShop;  // called when the shop closes on a map
    Hook<void, const std::string&, int> LogAppEvent;  // for the social network's analytics: name, value
    Hook<void> ShowNoInternet;                        // opens the "No connection" popup
};

extern AppHooksState AppHooks;
