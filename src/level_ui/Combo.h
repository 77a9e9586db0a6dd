// A combo counts dishes served in quick succession. Each dish refills the clock of the combo. When the clock runs
// out, the combo ends and earns coins. A combo of five dishes, the maximum, already ends when half the clock is
// left. More dishes refill the clock, too, but the combo then ends as soon as a fifth of the clock has run. Together,
// these dishes count as the first one of the next combo.
#pragma once

struct Combo {
    static constexpr int MaxCount = 5;

    int count = 0;                // 0: no combo is running
    float remainingFraction = 0;  // 1: full, 0: run out
    bool wasExceeded = false;     // another dish was served at the maximum

    void CountDish();
    // Lets the clock run by a fraction of its full length. Returns the count of the combo that this ends, or 0.
    int RunClock(float fraction);

    static int CoinsFor(int count);  // combos of fewer than three dishes earn nothing
};
