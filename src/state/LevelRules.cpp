#include "state/LevelRules.h"

namespace {
using Shift = ShiftSetting;

constexpr GoalKind Goals[]{
    {LEVEL_TYPE::COIN, "screens/parts/goal-coins", "screens/parts/coin", "InfoCOIN", &Shift::Current_Coins,
     "Thieu_coin"},
    {LEVEL_TYPE::DISH, "screens/parts/goal-dishes", "screens/parts/goal-dishes", "InfoDISH",
     &Shift::Current_Dishes, "Thieu_dishes"},
    {LEVEL_TYPE::LIKE, "screens/parts/goal-likes", "screens/parts/goal-likes", "InfoLIKE",
     &Shift::Current_Likes, "Thieu_likes"},
};

constexpr RuleKind Rules[]{
    {LEVEL_TYPE::NO_RECYLE, "screens/parts/rule-no-trash", &Shift::isItemRecebin, 1, 1, "2nd2", "ItemRecebin"},
    {LEVEL_TYPE::NO_BURN, "screens/parts/rule-no-burn", &Shift::isItemFire, 3, 1, "2nd3", "ItemFire"},
    {LEVEL_TYPE::NO_CUSTOMER_LEAVE, "screens/parts/rule-no-anger", &Shift::isHungry, 0, 4, "2nd4", "Hungry"},
};

template <class Kind, size_t N>
const Kind* Row(const Kind (&kinds)[N], int number) {
    return number >= 1 && number <= static_cast<int>(N) ? &kinds[number - 1] : nullptr;
}
}

const GoalKind* Goal() { return Row(Goals, GameSetting.Type_Level); }
const RuleKind* Rule() { return Row(Rules, GameSetting.Condition_Level); }

int GoalCount() { return Goal() ? GameSetting.*Goal()->count : 0; }
bool GoalReached() { return GoalCount() >= GameSetting.GOAL; }
bool RuleBroken() { return Rule() && GameSetting.*Rule()->broken; }

std::string LevelName() {
    return std::to_string(GameSetting.Num_Levels) + "-" + std::to_string(GameSetting.RankLevel);
}
