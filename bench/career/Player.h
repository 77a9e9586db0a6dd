// A simulated player: the pause between taps, which varies at random, and how often they look away for a few seconds.
#pragma once
#include <chrono>
#include <random>
#include <string_view>

struct Player {
    std::string_view name;
    double pause;   // seconds
    double lapses;  // chance at each tap

    std::chrono::duration<double> NextPause(std::mt19937& dice) const;
};

const Player* FindPlayer(std::string_view name);  // "slow", "usual", "quick"
