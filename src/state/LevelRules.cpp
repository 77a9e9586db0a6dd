#include "state/LevelRules.h"

#include "platform/text/Translations.h"
#include "state/GameSetting.h"
#include "state/Restaurants.h"

namespace {
using Shift = ShiftSetting;

constexpr GoalKind Goals[]{
    {LEVEL_TYPE::COIN, "screens/parts/goal-coins", "screens/parts/coin", "InfoCOIN", "MissingCoins",
     &Shift::Current_Coins, "Thieu_coin", 0},
    {LEVEL_TYPE::DISH, "screens/parts/goal-dishes", "screens/parts/goal-dishes", "InfoDISH", "MissingDishes",
     &Shift::Current_Dishes, "Thieu_dishes", 3},
    {LEVEL_TYPE::LIKE, "screens/parts/goal-likes", "screens/parts/goal-likes", "InfoLIKE", "MissingLikes",
     &Shift::Current_Likes, "Thieu_likes", 1},
};

constexpr RuleKind Rules[]{
    {LEVEL_TYPE::NO_RECYLE, "screens/parts/rule-no-trash", &Shift::isItemRecebin, 1, "2nd2", "ItemRecebin"},
    {LEVEL_TYPE::NO_BURN, "screens/parts/rule-no-burn", &Shift::isItemFire, 1, "2nd3", "ItemFire"},
    {LEVEL_TYPE::NO_CUSTOMER_LEAVE, "screens/parts/rule-no-anger", &Shift::isHungry, 4, "2nd4", "Hungry"},
};

template <class Kind, size_t N>
const Kind* FindKind(const Kind (&kinds)[N], int number) {
    return number >= 1 && number <= static_cast<int>(N) ? &kinds[number - 1] : nullptr;
}
}

const GoalKind* Goal() { return FindKind(Goals, GameSetting.Type_Level); }
const RuleKind* Rule() { return FindKind(Rules, GameSetting.Condition_Level); }

bool HasGoal(LEVEL_TYPE goal) { return Goal() && Goal()->type == goal; }
bool HasRule(LEVEL_TYPE rule) { return Rule() && Rule()->type == rule; }
bool IsTimed() { return GameSetting.Mode_Level == 1; }

int GoalCount() { return Goal() ? GameSetting.*Goal()->count : 0; }
bool IsGoalReached() { return GoalCount() >= GameSetting.GOAL; }
bool IsRuleBroken() { return Rule() && GameSetting.*Rule()->isBroken; }
bool WouldWin() { return IsGoalReached() && !IsRuleBroken(); }

std::string LevelName() {
    return std::to_string(GameSetting.Num_Levels) + "-" + std::to_string(GameSetting.RankLevel);
}

int CheckLevelRest() {
    const Restaurant* restaurant = FindRestaurant(GameSetting.IDRestaurant);
    if (!restaurant || restaurant->world != GameSetting.IDWorldMap) return 0;
    return GameSetting.Num_Levels - restaurant->firstLevel + 1;
}

bool CheckTypeLevel() { return GameSetting.Type_Level != 2 && GameSetting.Type_Level != 3; }

int getScore() {
    int type = GameSetting.Type_Level;
    return type == 1 ? GameSetting.GOAL : type == 2 || type == 3 ? GameSetting.GOAL * 10 : 0;
}

std::string OnGetGoalDescription(LEVEL_TYPE type, int goal) {
    constexpr const char* textKeys[] = {nullptr,      "Levscreen5", "Levscreen3", "Levscreen6",
                                        "Levscreen9", "Levscreen7", "Levscreen8"};
    return type == LEVEL_TYPE::NONE ? "" : Translate(textKeys[static_cast<int>(type)], {std::to_string(goal)});
}

std::string GetLevelTrackingFormat(int level) {
    std::string number = std::to_string(level);
    return std::string(4 - std::min(number.size(), size_t{4}), '0') + number;
}
