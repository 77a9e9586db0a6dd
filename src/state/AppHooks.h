// Functions that src/state needs from the folders above it, which it must not include. Those folders install them:
// `AppHooks.HasInternet = &SkeletonIRVExample::HasInternet`. A function that isn't installed does nothing and returns
// the default value of its type: false, 0.
#pragma once
#include <functional>
#include <optional>
#include <string>

template <class Result, class... Args>
class Hook {
  public:
    template <class F>
    Hook& operator=(F newFunction) {
        return function = std::move(newFunction), *this;
    }
    Result operator()(Args... args) const { return function ? function(args...) : Result(); }
    explicit operator bool() const { return function != nullptr; }  // whether it is installed

  private:
    std::function<Result(Args...)> function;
};

// Identifiers for the ad networks. Missing ones keep the built-in value.
struct AdSettings {
    std::optional<std::string> interstitial, reward, ironSource;
    std::optional<int> mediation;  // 0 AdMob, 1 IronSource
};

struct AppHooksState {
    Hook<bool> HasInternet;
    Hook<void, const std::string&, const std::string&> SetUserProperty;  // for the analytics: name, value
    Hook<void> RedrawTopBarMap, RedrawMiniTopbar;  // redraw coins and gems if such a bar is open
    // Shakes "wallet-gems" or "wallet-coins" when the player can't pay a price and there is nothing to offer him.
    Hook<void, const std::string&> ShakeWallet;
    Hook<void, int> OfferGems;  // how many are missing
    // Offers to pay gems for the coins missing from a price. If the player agrees, the callback says what to take.
    Hook<void, int, std::function<void(int coins, int gems)>> OfferConversion;
    Hook<void, const AdSettings&> StartAds;
    // A video between levels. The string is the place, for the analytics; the callback runs if a video starts.
    Hook<void, const std::string&, std::function<void()>> ShowInterstitial;
    // A video for a gift. The callback says at its end whether it was watched. Without this function no buttons for it
    // are shown.
    Hook<void, const std::string&, std::function<void(bool watched)>> ShowRewardedVideo;
    Hook<bool> IsAdPlaying;       // a video covers everything, so nothing may start below it
    Hook<void> OfferAdAfterShop;  // called when the shop closes on a map
    Hook<void, const std::string&, int> LogAppEvent;  // for the social network: name, value
    Hook<void> ShowNoInternet;                        // opens the "No connection" popup
};

extern AppHooksState AppHooks;
