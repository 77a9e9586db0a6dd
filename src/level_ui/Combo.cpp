#include "level_ui/Combo.h"

void Combo::CountDish() {
    if (count == MaxCount) wasExceeded = true;
    else ++count;
    remainingFraction = 1;
}

int Combo::RunClock(float fraction) {
    if (count == 0) return 0;
    remainingFraction -= fraction;
    // A full combo ends before its clock runs out, and even sooner if more dishes were served.
    float fractionAtEnd = count < MaxCount ? 0 : wasExceeded ? 0.8f : 0.5f;
    if (remainingFraction > fractionAtEnd) return 0;
    int finishedCount = count;
    // Together, the dishes beyond the maximum count as the first one of the next combo.
    *this = wasExceeded ? Combo{.count = 1, .remainingFraction = 1} : Combo{};
    return finishedCount;
}

int Combo::CoinsFor(int count) { return count < 3 ? 0 : (count - 2) * 5; }
