/*
 * Converts the numbered gifts of a present into a payable reward, and into a picture and text for
 * display. Coins, gems and heart minutes are matched first; other kinds go through one lookup,
 * where 0 means no booster. A new kind must fit all three conversions.
 */
#include "resort/Presents.h"

#include <algorithm>
#include <iterator>

#include "app/Boosters.h"
#include "platform/text/Translations.h"

namespace {
// Kinds of gifts in the table MissionBig. The others are boosters.
constexpr int Coins = 0, Gems = 1, UnlimitedHeartMinutes = 5;
// For each kind of gift, the booster's number in state/BoosterTable.h; 0 if the kind is not a booster.
constexpr int BoosterByKind[] = {0, 0, 1, 6, 3, 0, 4, 5, 2, 7, 8};

// Kinds outside the table give 0 instead of reading past its ends: 3 gives booster 6, 11 gives 0.
int BoosterOf(int kind) { return kind > 0 && kind < std::ssize(BoosterByKind) ? BoosterByKind[kind] : 0; }
}  // namespace

Reward RewardOf(const Present& present) {
    Reward reward{.reason = "REWARD_MISSION"};
    for (auto [kind, storedAmount] : present.gifts) {
        // Negative amounts count as 0, so gifts of 200 and -50 coins add up to 200.
        int amount = std::max(0, storedAmount);
        if (kind == Coins) reward.coins += amount;
        else if (kind == Gems) reward.gems += amount;
        else if (kind == UnlimitedHeartMinutes) reward.heartMinutes += amount;
        else if (int booster = BoosterOf(kind)) reward.boosters[booster] += amount;
    }
    return reward;
}

std::string PictureOf(const Present::Gift& gift) {
    if (gift.kind == Coins) return "screens/parts/coin";
    if (gift.kind == Gems) return "screens/parts/gem";
    if (gift.kind == UnlimitedHeartMinutes) return "hub/parts/heart-endless";
    int booster = BoosterOf(gift.kind);
    return booster ? GetBooster(booster).Icon() : "";
}

std::string AmountText(const Present::Gift& gift) {
    std::string amount = std::to_string(std::max(0, gift.amount));
    if (gift.kind == UnlimitedHeartMinutes) return amount + " " + Translate("Min");
    // Unknown kinds get a bare number, like coins and gems.
    return BoosterOf(gift.kind) ? "x" + amount : amount;
}
