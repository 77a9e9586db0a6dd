#include "popups/TapBlocker.h"

REGISTER_COMPONENT(TapBlocker);

void TapBlocker::ChangeHolds(int difference) {
    holds += difference;
    node().SetActive(holds > 0);  // while active, the node covers the scene and blocks its taps
}
