// Interface to the service that shows video ads. Ads are loaded in advance. An ad covers the whole game while
// it plays.
#pragma once
#include <functional>
#include <memory>

enum class AdFormat { Rewarded, Interstitial };

class AdNetwork {  // callbacks are called later, between two steps
  public:
    virtual ~AdNetwork() = default;
    virtual void Load(AdFormat format, std::function<void(bool loaded)> callback) = 0;
    virtual bool IsReady(AdFormat format) const = 0;
    virtual void Show(AdFormat format, std::function<void(bool watched)> onClosed) = 0;  // requires IsReady(format)
};

std::unique_ptr<AdNetwork>& TheAdNetwork();  // null until the game sets up its ads; tests install their own
