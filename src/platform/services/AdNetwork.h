// Interface to the service that shows video ads. An ad must be loaded before it can be shown, and covers the whole
// game while it plays.
#pragma once
#include <functional>
#include <memory>

// Players choose to watch a rewarded ad and get something for it. An interstitial ad appears unasked.
enum class AdFormat { Rewarded, Interstitial };
enum class AdResult { Watched, ClosedEarly, NotShown };  // NotShown: the ad was ready, but failed to play

class AdNetwork {  // callbacks are called later, between two updates of the game
  public:
    virtual ~AdNetwork() = default;
    // Never called while the player must still accept the privacy policy. So initialise the SDK and ask for consent
    // here, not in the constructor.
    // The game loads no other ad of this format until the callback has been called.
    virtual void Load(AdFormat format, std::function<void(bool loaded)> callback) = 0;
    virtual bool IsReady(AdFormat format) const = 0;
    // Requires IsReady(format). Some networks report a watched ad only after it has closed; `onEnd` must then wait for
    // that report.
    virtual void Show(AdFormat format, std::function<void(AdResult result)> onEnd) = 0;
};

std::unique_ptr<AdNetwork>& TheAdNetwork();  // null until the game sets up its ads; tests install their own
