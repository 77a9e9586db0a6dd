/*
 * Overlapping holds add up, so the node stays active until the last ends.
 */
#include "popups/TapCover.h"

REGISTER_COMPONENT(TapCover);

void TapCover::ChangeHolds(int difference) {
    holds += difference;
    node().SetActive(holds > 0);
}
