// The game has films as long as this lives, those of the test network unless another one is there.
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
