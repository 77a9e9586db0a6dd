// A combo counts dishes served in quick succession. Each dish refills the clock; when it runs out, the combo
// ends and pays. At five dishes the combo already ends at half a clock. After a sixth it pays even earlier
// and starts again at one, so that it never gets stuck at the maximum.
#pragma once

struct Combo {
    static constexpr int Max = 5;

    int count = 0;      // 0: no combo is running
    float clock = 0;    // 1: full, 0: run out
    bool full = false;  // another dish was served at the maximum

    void Serve();
    int Drain(float fraction);  // returns the count to pay if the combo has just ended, else 0

    static int Coins(int count);  // only combos of 3, 4 and 5 dishes pay
};
