// The service that shows video ads. Ads are loaded in advance; one that plays covers the whole game.
#pragma once
#include <functional>
#include <memory>

enum class AdFormat { Rewarded, Interstitial };

class AdNetwork {  // callbacks run later, between two steps
  public:
    virtual ~AdNetwork() = default;
    virtual void Load(AdFormat format, std::function<void(bool loaded)> callback) = 0;
    virtual bool IsReady(AdFormat format) const = 0;
    virtual void Show(AdFormat format, std::function<void(bool watched)> closed) = 0;  // requires IsReady(format)
};

std::unique_ptr<AdNetwork>& TheAdNetwork();  // null until the game starts its ads; tests install their own
