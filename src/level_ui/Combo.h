// A combo counts dishes served in quick succession. Each dish refills its clock. When the clock runs out, the
// combo ends and earns coins. With five dishes, the maximum, it already ends when half the clock is left.
// With a sixth it ends even earlier and starts again at one, so that it never gets stuck at the maximum.
#pragma once

struct Combo {
    static constexpr int Max = 5;

    int count = 0;             // 0: no combo is running
    float clock = 0;           // 1: full, 0: run out
    bool wasExceeded = false;  // another dish was served at the maximum

    void Serve();
    int Drain(float fraction);  // returns the count of a combo that has just ended, else 0

    static int Coins(int count);  // combos of fewer than three dishes earn nothing
};
