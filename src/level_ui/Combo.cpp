#include "level_ui/Combo.h"

#include <utility>

void Combo::Serve() {
    if (count == Max) wasExceeded = true;
    else ++count;
    clock = 1;
}

int Combo::Drain(float fraction) {
    if (count == 0) return 0;
    clock -= fraction;
    // A combo of Max dishes ends early: when half the clock is left, or even more if another dish has been served.
    float fractionAtEnd = count < Max ? 0 : wasExceeded ? 0.8f : 0.5f;
    if (clock > fractionAtEnd) return 0;
    int finishedCount = count;
    *this = wasExceeded ? Combo{.count = 1, .clock = 1} : Combo{};  // the extra dish starts the next combo
    return finishedCount;
}

int Combo::Coins(int count) { return count < 3 ? 0 : (count - 2) * 5; }
