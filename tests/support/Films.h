// Switches ads on until the end of the scope. They come from the test network unless the test has installed another.
#pragma once
#include "ads/AllAdsController.h"

struct Films {
    Films() {
        Outside.HasInternet = [] { return true; };
        AllAdsController::Start({});
    }
    ~Films() {
        Outside = before;
        TheAdNetwork().reset();
    }
    const OutsideState before = Outside;
};
