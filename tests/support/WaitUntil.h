// Waits in real time until a condition holds, and returns false if it doesn't within a minute. Calls `meanwhile`
// again and again, for example to advance the game. Other threads and web servers need real time, and more of it on
// a busy machine, so tests wait for a result rather than for a fixed time.
#pragma once
#include <unistd.h>

#include <chrono>
#include <functional>

inline bool WaitUntil(
    const std::function<bool()>& condition, const std::function<void()>& meanwhile = [] {}) {
    using SteadyClock = std::chrono::steady_clock;
    for (const auto deadline = SteadyClock::now() + std::chrono::minutes(1);
         !condition() && SteadyClock::now() < deadline; usleep(500))
        meanwhile();
    return condition();
}
