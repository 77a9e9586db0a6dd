/*
 * Starts, freezes, resumes and empties the running level, and puts its boosters into effect. The
 * functions share the flags, counters and two guest lists in GameSetting, while everything visible
 * is reached through Outside. Pausing and resuming act only when isOnPause actually changes, so
 * repeated calls are harmless. The helpers in between turn the level's type, goal and number into
 * scores and texts.
 */
#include "state/LevelState.h"

#include "platform/store/KeyValueStore.h"
#include "platform/text/Language.h"
#include "state/Common.h"
#include "state/GameData.h"
#include "state/GameSetting.h"
#include "state/Outside.h"
#include "state/Restaurants.h"

namespace {
// Visits the guests who were listed when the call began; null entries are skipped.
void ForEach(const std::vector<Ref<CustomerObject>>& listed, const auto& call) {
    for (auto& customer : std::vector(listed))  // a copy: who is hidden may take himself off the list
        if (customer) call(*customer);
}
}  // namespace

// Clears isOnPause directly and empties the lists without telling Outside, so nobody is unfrozen
// or hidden here, and an UnPauseGame after it does nothing.
void ResetShift() {
    auto& shift = GameSetting;
    shift.Current_Coins = shift.Current_Dishes = shift.Current_Likes = 0;
    shift.Coins_Recycle = shift.Coins_Combo = shift.Coins_DecoBonus = 0;
    shift.isHungry = shift.isItemFire = shift.isItemRecebin = false;
    shift.isGamewin = shift.isGameLose = shift.isOnPause = shift.isPauseGame = false;
    shift.isNeedTimer = shift.isNeedCus = shift.isNeedBoostChance = false;
    shift.Count_NMC = shift.Count_NMT = shift.Count_2nd = shift.Count_Speed = shift.Count_Pacitence = 0;
    shift.LstCustomerCreate.clear();
    shift.LstCustomerComplete.clear();
    shift.LstCusID.clear();
}

void OnPauseGame() {
    if (std::exchange(GameSetting.isOnPause, true)) return;
    Outside.FreezeChef(true);
    ForEach(GameSetting.LstCustomerCreate, [](auto& customer) { Outside.FreezeCustomer(customer, true); });
}

void UnPauseGame() {
    if (!std::exchange(GameSetting.isOnPause, false)) return;
    Outside.FreezeChef(false);
    // Both lists are covered, so a guest who changed lists while frozen is released too.
    for (auto* listed : {&GameSetting.LstCustomerCreate, &GameSetting.LstCustomerComplete})
        ForEach(*listed, [](auto& customer) { Outside.FreezeCustomer(customer, false); });
}

void DestroyAllCus() {
    for (auto* listed : {&GameSetting.LstCustomerCreate, &GameSetting.LstCustomerComplete}) {
        // Hiding comes before clearing, because afterwards the list no longer says whom to hide.
        ForEach(*listed, [](auto& customer) { Outside.HideCustomer(customer); });
        listed->clear();
    }
}

int CheckLevelRest() {
    const Restaurant* restaurant = FindRestaurant(GameSetting.IDRestaurant);
    if (!restaurant || restaurant->world != GameSetting.IDWorldMap) return 0;
    // Restaurant 2 starts at level 11, so level 15 of its world is 15 - 11 + 1 = 5.
    return GameSetting.Num_Levels - restaurant->firstLevel + 1;
}

bool CheckTypeLevel() { return GameSetting.Type_Level != 2 && GameSetting.Type_Level != 3; }

int getScore() {
    int type = GameSetting.Type_Level;
    return type == 1 ? GameSetting.GOAL : type == 2 || type == 3 ? GameSetting.GOAL * 10 : 0;
}

std::string OnGetGoalDescription(LEVEL_TYPE type, int goal) {
    // Indexed by the number of the LEVEL_TYPE, so the order must match the enum and a new type
    // needs an entry here.
    constexpr const char* terms[] = {nullptr,      "Levscreen5", "Levscreen3", "Levscreen6",
                                     "Levscreen9", "Levscreen7", "Levscreen8"};
    return type == LEVEL_TYPE::NONE ? "" : Translate(terms[static_cast<int>(type)], {std::to_string(goal)});
}

std::string GetLevelTrackingFormat(int level) {
    std::string number = std::to_string(level);
    // The limit of 4 keeps the unsigned subtraction from wrapping: 12345 gets no zeros and stays
    // whole.
    return std::string(4 - std::min(number.size(), size_t{4}), '0') + number;
}

void OnUseBoostLevelscreen() {
    struct Choice {
        bool chosen;
        StoredCount& held;
    };
    int kind = 0;
    Store().Batch([&] {
        // Each Choice refers to the player's own count, so assigning to held changes GameData
        // although the Choice itself is a copy.
        for (auto [chosen, held] : {Choice{GameSetting.isNofire, GameData.boostNoFire},
                                    Choice{GameSetting.isNoTimer, GameData.boostTimer},
                                    Choice{GameSetting.isNoPrice, GameData.boostPrice}}) {
            // Counted before the skip, so a booster keeps its number: with only isNoPrice chosen,
            // 3 is reported.
            ++kind;
            if (!chosen) continue;
            held = std::max(0, held - 1);
            Outside.TellBoosterUse(kind);
        }
    });
    if (!GameSetting.isUsingSpeed) return;
    Outside.UseSpeedBooster();
    Outside.TellBoosterUse(4);
}

void UsingBoostSpeed() {
    // _boostSpeed is a percentage of the walking time: 60 turns 200 into 120. It is set before
    // LetChefRun, whose handler therefore finds the new time.
    Common.TimeRunChar = Common.TimeWalkChar * GameSetting._boostSpeed / 100;
    GameSetting.isUsingSpeed = true;
    Outside.LetChefRun();
}

void UsingBoostCook() {
    GameSetting.isUsingFaskcook = true;
    Outside.SpeedUpClocks();
}
