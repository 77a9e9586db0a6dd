// A simulated player, who taps with pauses of random length and sometimes looks away for a few seconds.
#pragma once
#include <chrono>
#include <random>
#include <string_view>

struct Player {
    std::string_view name;
    double pauseSeconds;     // average pause between two taps
    double lapseChance;      // probability of looking away, at each tap
    bool cooksAhead = true;  // see KitchenBot

    std::chrono::duration<double> NextPause(std::mt19937& random) const;
};

const Player* FindPlayer(std::string_view name);  // such as "slow"; null if there is none
