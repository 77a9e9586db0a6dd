#include "Player.h"

#include <algorithm>

namespace {
constexpr Player Players[]{{"slow", 1.4, 0.03}, {"usual", 1.1, 0.008}, {"quick", 0.7, 0.003}};
}

const Player* FindPlayer(std::string_view name) {
    auto found = std::ranges::find(Players, name, &Player::name);
    return found == std::end(Players) ? nullptr : found;
}

std::chrono::duration<double> Player::NextPause(std::mt19937& dice) const {
    auto between = [&](double least, double most) { return std::uniform_real_distribution(least, most)(dice); };
    double seconds = pause * between(0.7, 1.3);
    if (between(0, 1) < lapses) seconds += between(2, 5);
    return std::chrono::duration<double>(seconds);
}
