// Dishes served in quick succession. Each one refills a clock; when it has run out the combo ends and pays. A combo of
// five has only half a clock, and with a sixth dish it pays early and begins anew, so that it never stalls at the top.
#pragma once

struct Combo {
    static constexpr int Most = 5;

    int count = 0;      // 0: none runs
    float clock = 0;    // 1 full, 0 run out
    bool full = false;  // a dish came while it stood at the most

    void Serve();
    int Drain(float part);  // the count that pays now, else 0

    static int Coins(int count);  // 3, 4 and 5 dishes pay
};
