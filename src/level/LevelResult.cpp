#include "level/LevelResult.h"

#include <algorithm>

#include "state/GameSetting.h"
#include "state/LevelRules.h"

int LevelCoins(bool won) {
    int coins = GameSetting.Current_Coins;  // already includes combos and decorations, less the cost of waste
    if (HasGoal(LEVEL_TYPE::DISH) || HasGoal(LEVEL_TYPE::LIKE)) {
        const int coinsEach = GameSetting.DoubleCoins() ? 20 : 10;
        coins = GoalProgress() * coinsEach + GameSetting.Coins_Combo - GameSetting.Coins_Recycle;
        if (won) coins += GameSetting.Coins_DecoBonus;
    }
    return std::max(0, coins);
}

bool WasNearlyWon() { return 5 * GoalProgress() >= 4 * GameSetting.GOAL; }

std::string LossReason() {
    std::string reason = IsRuleBroken()               ? Rule()->lossCode
                         : Goal() && !IsGoalReached() ? Goal()->lossCode
                                                      : "";
    return reason + "_";  // the codes in the analytics end like this
}
