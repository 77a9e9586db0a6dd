#include "resort/Presents.h"

namespace {
constexpr int Coins = 0, Gems = 1, Hearts = 5;
constexpr int Boosters[] = {0, 0, 1, 6, 3, 0, 4, 5, 2, 7, 8};  // by kind; 0: none
}  // namespace

Prize PrizeOf(const Rung& rung) {
    Prize prize{.reason = "REWARD_MISSION"};
    for (auto [kind, number] : rung.gifts) {
        int amount = std::max(0, number);
        if (kind == Coins) prize.coins += amount;
        else if (kind == Gems) prize.gems += amount;
        else if (kind == Hearts) prize.heartMinutes += amount;
        else if (kind > 0 && kind < std::ssize(Boosters)) prize.boosters[Boosters[kind]] += amount;
    }
    return prize;
}
