#include "level_ui/Combo.h"

#include <utility>

void Combo::CountDish() {
    if (count == MaxCount) wasExceeded = true;
    else ++count;
    remainingFraction = 1;
}

int Combo::RunClock(float fraction) {
    if (count == 0) return 0;
    remainingFraction -= fraction;
    // A combo of MaxCount dishes ends early: when half the clock is left, or even more if another dish has been served.
    float fractionAtEnd = count < MaxCount ? 0 : wasExceeded ? 0.8f : 0.5f;
    if (remainingFraction > fractionAtEnd) return 0;
    int finishedCount = count;
    *this = wasExceeded ? Combo{.count = 1, .remainingFraction = 1}
                        : Combo{};  // the extra dish starts the next combo
    return finishedCount;
}

int Combo::CoinsFor(int count) { return count < 3 ? 0 : (count - 2) * 5; }
