// Interface to the service that shows video ads. An ad must be loaded before it can be shown, and covers the whole
// game while it plays.
#pragma once
#include <functional>
#include <memory>

// Players choose to watch a rewarded ad and get something for it. An interstitial ad appears unasked.
enum class AdFormat { Rewarded, Interstitial };

class AdNetwork {  // callbacks are called later, between two updates of the game
  public:
    virtual ~AdNetwork() = default;
    // The game loads no other ad of this format until the callback has been called.
    virtual void Load(AdFormat format, std::function<void(bool loaded)> callback) = 0;
    virtual bool IsReady(AdFormat format) const = 0;
    // Requires IsReady(format). `watched` is true if the player didn't close the ad early, and false if the ad couldn't
    // be shown. Some networks report a watched ad only after it has closed; `onClosed` must then wait for that report.
    virtual void Show(AdFormat format, std::function<void(bool watched)> onClosed) = 0;
};

std::unique_ptr<AdNetwork>& TheAdNetwork();  // null until the game sets up its ads; tests install their own
