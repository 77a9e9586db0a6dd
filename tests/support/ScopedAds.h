// Switches ads on until the end of the scope. They come from the game's simulated ad network, unless the test has
// installed its own in TheAdNetwork().
#pragma once
#include "ads/AllAdsController.h"

struct ScopedAds {
    ScopedAds() {
        AppHooks.HasInternet = [] { return true; };
        AllAdsController::Start(AdSettings{});
    }
    ~ScopedAds() {
        AppHooks = previousHooks;
        TheAdNetwork().reset();
    }
    const AppHooksState previousHooks = AppHooks;
};
