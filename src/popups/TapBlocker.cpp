#include "popups/TapBlocker.h"

REGISTER_COMPONENT(TapBlocker);

void TapBlocker::ChangeHolds(int difference) {
    holds += difference;
    node().SetActive(holds > 0);
}
