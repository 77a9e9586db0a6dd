#include "popups/TapCover.h"

REGISTER_COMPONENT(TapCover);

void TapCover::Add(int holds) {
    held += holds;
    node().SetActive(held > 0);
}
