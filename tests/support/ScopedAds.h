// Switches ads on until the end of the scope. They come from the test network, unless another one is installed.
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
