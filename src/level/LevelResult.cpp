#include "level/LevelResult.h"

#include <algorithm>

#include "state/GameSetting.h"
#include "state/LevelRules.h"

int LevelCoins(const GameSettingState& level, bool won) {
    int coins = level.Current_Coins;  // already includes combos and decorations, less the cost of waste
    constexpr int DishGoal = 2, LikeGoal = 3;  // values of Type_Level
    if (level.Type_Level == DishGoal || level.Type_Level == LikeGoal) {
        int count = level.Type_Level == DishGoal ? level.Current_Dishes : level.Current_Likes;
        const int coinsEach = level.isNoPrice ? 20 : 10;  // isNoPrice: the double-coins booster is active
        coins = count * coinsEach + level.Coins_Combo - level.Coins_Recycle;  // Coins_Recycle: the cost of waste
        if (won) coins += level.Coins_DecoBonus;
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
