// What the state asks of the folders above it, which it must not include. Whoever can answer puts a function
// here when the program starts: `Outside.HasInternet = &NetworkStatus::IsOnline`. A question nobody took does
// nothing and gives the plain value of its kind: no, 0.
#pragma once
#include <functional>
#include <optional>
#include <string>

template <class Answer, class... About>
class Question {
  public:
    template <class F>
    Question& operator=(F answer) {
        return ask = std::move(answer), *this;
    }
    Answer operator()(About... about) const { return ask ? ask(about...) : Answer(); }
    explicit operator bool() const { return ask != nullptr; }  // somebody took it

  private:
    std::function<Answer(About...)> ask;
};

// Identifiers of the advertising networks; those missing keep what the program was built with.
struct AdSettings {
    std::optional<std::string> interstitial, reward, ironSource;
    std::optional<int> mediation;  // 0 AdMob, 1 IronSource
};

struct OutsideState {
    Question<bool> HasInternet;
    Question<void, const std::string&, const std::string&> SetUserProperty;  // for the statistics: name, value
    Question<void> RedrawTopBarMap, RedrawMiniTopbar;  // coins and gems, where such a bar is open
    // A price was more than the player has. Where nobody can offer him anything, the wallet shakes: "wallet-gems".
    Question<void, const std::string&> ShakeWallet;
    Question<void, int> OfferGems;  // the number that is missing
    // Gems for the coins that are missing from a price. Told when he agrees: what to take for it.
    Question<void, int, std::function<void(int coins, int gems)>> OfferConversion;
    Question<void> AskForUserInfo;  // the game server wants the new balance
    Question<void, const AdSettings&> StartAds;
    // A video between levels. The place is for the statistics; told when one begins, if there is one.
    Question<void, const std::string&, std::function<void()>> ShowInterstitial;
    // A video for a gift. Told at its end whether it was watched; buttons for it show only where somebody can play one.
    Question<void, const std::string&, std::function<void(bool watched)>> ShowRewardedVideo;
    Question<bool> IsFilmPlaying;                         // it covers everything: nothing may begin below it
    Question<void> OfferFilmAfterShop;                    // the shop has closed on a map
    Question<void, const std::string&, int> LogAppEvent;  // for the social network: name, value
    Question<void> ShowNoInternet;                        // the popup of the open map or level
};

extern OutsideState Outside;
