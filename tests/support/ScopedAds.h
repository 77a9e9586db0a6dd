// Switches ads on until the end of the scope. The ads come from the game's simulated network, unless the test
// has installed another one.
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
