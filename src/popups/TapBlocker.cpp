#include "popups/TapBlocker.h"

REGISTER_COMPONENT(TapBlocker);

void TapBlocker::ChangeHoldCount(int difference) {
    holdCount += difference;
    node().SetActive(holdCount > 0);  // while active, the node covers the scene and blocks its taps
}
