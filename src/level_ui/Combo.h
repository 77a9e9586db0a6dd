// A combo counts dishes served in quick succession. Each dish refills the clock of the combo. When the clock runs
// out, the combo ends and earns coins.
//
// A combo has at most five dishes. With five, it already ends when half the clock is left. If more dishes are served
// before that, they refill the clock, but the combo then ends as soon as a fifth of the clock has run. All dishes
// after the fifth together count as the first dish of the next combo.
#pragma once

struct Combo {
    static constexpr int MaxCount = 5;

    int count = 0;                // 0: no combo is running
    float remainingFraction = 0;  // 1: full, 0: run out
    bool wasExceeded = false;     // another dish was served at the maximum

    void CountDish();
    // Lets the clock run by a fraction of its full length. If this ends the combo, returns its count, otherwise 0.
    int RunClock(float fraction);

    static int CoinsFor(int count);  // combos of fewer than three dishes earn nothing
};
