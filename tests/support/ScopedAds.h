// Switches ads on until the end of the scope. They come from the game's simulated network, unless the test has
// installed another one.
#pragma once
#include "ads/AllAdsController.h"

struct ScopedAds {
    ScopedAds() {
        AppHooks.HasInternet = [] { return true; };
        AllAdsController::Start({});
    }
    ~ScopedAds() {
        AppHooks = previousHooks;
        TheAdNetwork().reset();
    }
    const AppHooksState previousHooks = AppHooks;
};
