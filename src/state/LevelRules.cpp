/*
 * Describes the goals and rules in two tables and answers questions about the chosen level from
 * them. Goal and Rule pick a row by the numbers in GameSetting. The rows hold pointers to members,
 * through which GoalProgress and IsRuleBroken read the current counter or flag, so nothing is
 * copied and the answers follow GameSetting at once.
 */
#include "state/LevelRules.h"

#include <algorithm>

#include "platform/text/Translations.h"
#include "state/GameSetting.h"
#include "state/Restaurants.h"

namespace {
using Shift = ShiftSetting;

// In the order of GoalNumber. "Thieu" is Vietnamese for "missing".
constexpr GoalKind Goals[]{
    {.type = LEVEL_TYPE::COIN,
     .textKey = "Levscreen5",
     .picture = "screens/parts/goal-coins",
     .counterPicture = "screens/parts/coin",
     .infoTextKey = "InfoCOIN",
     .missingTextKey = "MissingCoins",
     .count = &Shift::Current_Coins,
     .lossCode = "Thieu_coin"},
    {.type = LEVEL_TYPE::DISH,
     .textKey = "Levscreen6",
     .picture = "screens/parts/goal-dishes",
     .counterPicture = "screens/parts/goal-dishes",
     .infoTextKey = "InfoDISH",
     .missingTextKey = "MissingDishes",
     .count = &Shift::Current_Dishes,
     .lossCode = "Thieu_dishes"},
    {.type = LEVEL_TYPE::LIKE,
     .textKey = "Levscreen3",
     .picture = "screens/parts/goal-likes",
     .counterPicture = "screens/parts/goal-likes",
     .infoTextKey = "InfoLIKE",
     .missingTextKey = "MissingLikes",
     .count = &Shift::Current_Likes,
     .lossCode = "Thieu_likes"},
};

// In the order of RuleNumber. The no-burning pack also helps with NO_RECYLE, as burnt food must be thrown away.
constexpr RuleKind Rules[]{
    {.type = LEVEL_TYPE::NO_RECYLE,
     .textKey = "Levscreen7",
     .picture = "screens/parts/rule-no-trash",
     .isBroken = &Shift::isItemRecebin,
     .helperPack = NoBurnPack,
     .brokenTextKey = "2nd2",
     .lossCode = "ItemRecebin"},
    {.type = LEVEL_TYPE::NO_BURN,
     .textKey = "Levscreen9",
     .picture = "screens/parts/rule-no-burn",
     .isBroken = &Shift::isItemFire,
     .helperPack = NoBurnPack,
     .brokenTextKey = "2nd3",
     .lossCode = "ItemFire"},
    {.type = LEVEL_TYPE::NO_CUSTOMER_LEAVE,
     .textKey = "Levscreen8",
     .picture = "screens/parts/rule-no-anger",
     .isBroken = &Shift::isHungry,  // a guest gave up waiting and left
     .helperPack = PatiencePack,
     .brokenTextKey = "2nd4",
     .lossCode = "Hungry"},
};

template <class Kind, size_t N>
const Kind* FindKind(const Kind (&kinds)[N], int number) {
    // Numbers start at 1, so Type_Level 2 gives Goals[1], the dishes. 0 and 4 are outside the
    // table and give null, which callers must check.
    return number >= 1 && number <= static_cast<int>(N) ? &kinds[number - 1] : nullptr;
}
}

const GoalKind* Goal() { return FindKind(Goals, GameSetting.Type_Level); }
const RuleKind* Rule() { return FindKind(Rules, GameSetting.Condition_Level); }

// Compares the row's type, not Type_Level itself, because LEVEL_TYPE numbers the goals
// differently.
bool HasGoal(LEVEL_TYPE goal) { return Goal() && Goal()->type == goal; }
bool HasRule(LEVEL_TYPE rule) { return Rule() && Rule()->type == rule; }
bool IsTimed() { return GameSetting.Mode_Level == 1; }

// An unknown goal counts as 0, so a GOAL above 0 is then never reached.
int GoalProgress() { return Goal() ? GameSetting.*Goal()->count : 0; }
bool IsGoalReached() { return GoalProgress() >= GameSetting.GOAL; }
bool IsRuleBroken() { return Rule() && GameSetting.*Rule()->isBroken; }
void MarkRulesUnbroken() {
    // Clears the flags through the table, so a new rule needs no change here.
    for (const RuleKind& rule : Rules) GameSetting.*rule.isBroken = false;
}
bool WouldWinNow() { return IsGoalReached() && !IsRuleBroken(); }
bool IsShiftRunning() {
    return GameSetting.isStartGame && !GameSetting.isOnPause && !GameSetting.isInTutorial;
}
// Unlike IsShiftRunning, this ignores isInTutorial: a tutorial alone doesn't stop the stations.
bool AreStationsStopped() { return GameSetting.isOnPause || GameSetting.isNeedTimer; }

std::string LevelName() {
    return std::to_string(GameSetting.Num_Levels) + "-" + std::to_string(GameSetting.RankLevel);
}

int CheckLevelRest() {
    const Restaurant* restaurant = FindRestaurant(GameSetting.IDRestaurant);
    // Level numbers start again in each world, so subtracting the first level of another world's
    // restaurant would mean nothing.
    if (!restaurant || restaurant->world != GameSetting.IDWorldMap) return 0;
    // If the restaurant starts at level 11, level 13 is its number 3.
    return GameSetting.Num_Levels - restaurant->firstLevel + 1;
}

bool CheckTypeLevel() { return !HasGoal(LEVEL_TYPE::DISH) && !HasGoal(LEVEL_TYPE::LIKE); }

int getScore() {
    if (!Goal()) return 0;
    // A goal of 500 coins gives 500, and one of 12 dishes gives 120.
    return HasGoal(LEVEL_TYPE::COIN) ? GameSetting.GOAL : GameSetting.GOAL * 10;
}

std::string OnGetGoalDescription(LEVEL_TYPE type, int goal) {
    for (const GoalKind& kind : Goals)
        if (kind.type == type) return Translate(kind.textKey, {std::to_string(goal)});
    // Rules have no number to fill in, so `goal` is ignored for them. NONE is in neither table and
    // gives an empty text.
    for (const RuleKind& kind : Rules)
        if (kind.type == type) return Translate(kind.textKey);
    return "";
}

std::string GetLevelTrackingFormat(int level) {
    std::string number = std::to_string(level);
    // The minimum keeps the unsigned subtraction from wrapping around: 42 becomes "0042", while
    // 12345 gets no zeros and stays whole.
    return std::string(4 - std::min(number.size(), size_t{4}), '0') + number;
}
