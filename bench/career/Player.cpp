/*
 * Holds the kinds of players and draws their pauses from the caller's generator, so the same seed
 * and order of calls give the same pauses.
 */
#include "Player.h"

#include <algorithm>

namespace {
constexpr Player Players[]{{"slowest", 2.0, 0.03, /*cooksAhead=*/false},  // with a head mouse or a trackball
                           {"slow", 1.4, 0.03},
                           {"usual", 1.1, 0.008},
                           {"quick", 0.7, 0.003}};
}

const Player* FindPlayer(std::string_view name) {
    auto found = std::ranges::find(Players, name, &Player::name);
    // The pointer leads into a constant table, so it stays valid and nobody has to free it.
    return found == std::end(Players) ? nullptr : found;
}

std::chrono::duration<double> Player::NextPause(std::mt19937& random) const {
    auto between = [&](double min, double max) { return std::uniform_real_distribution(min, max)(random); };
    // The factor averages 1: the usual player pauses for 0.77 to 1.43 seconds, unless a lapse adds
    // 2 to 5 more.
    double seconds = pauseSeconds * between(0.7, 1.3);
    if (between(0, 1) < lapseChance) seconds += between(2, 5);
    return std::chrono::duration<double>(seconds);
}
