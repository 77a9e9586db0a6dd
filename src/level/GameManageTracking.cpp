// Reports the end of a level to the analytics.
#include <string>

#include "app/MyFirebaseTracking.h"
#include "level/GameManage.h"
#include "platform/base/Json.h"
#include "platform/storage/KeyValueStore.h"
#include "state/GameData.h"
#include "state/GameSetting.h"
#include "state/LevelRules.h"
#include "state/StoredKeys.h"

namespace {
// "True" if the player broke this rule again after a second chance, else "False".
std::string BrokenAgainText(LEVEL_TYPE rule) {
    return GameSetting.isUsedChanceBoost && HasRule(rule) && IsRuleBroken() ? "True" : "False";
}

// Numbers 1 to 3: whether a booster was chosen before the level (no burning, half the cooking time, double coins).
// Numbers 4 to 8: how often a booster was used in the level (more guests, more time, second chance, speed,
// patience).
// Number 9: how many fast-cook boosters the player has left.
std::string BoosterNumbers() {
    Json::List numbers;
    for (int number : {int{GameSetting.isNofire}, int{GameSetting.isNoTimer}, int{GameSetting.isNoPrice},
                       GameSetting.Count_NMC, GameSetting.Count_NMT, GameSetting.Count_2nd,
                       GameSetting.Count_Speed, GameSetting.Count_Pacitence, int{GameData.boostFastCook}})
        numbers.emplace_back(std::to_string(number));
    return Json(numbers).Serialize();
}

// For each served guest, the number of their row in the level's table of orders. The first row is 1.
std::string RowsOfServedGuests() {
    Json::List rows;
    for (int row : GameSetting.LstCusID) rows.emplace_back(row);
    return Json(rows).Serialize();
}
}

void GameManage::SendTracking(int won, int lost) {
    auto text = [](int number) { return std::to_string(number); };
    MyFirebaseTracking::EndLevel(Json::Object{
        {"XP", "0"},  // levels give no XP
        {"Dishes", text(GameSetting.Current_Dishes)},
        {"Likes", text(GameSetting.Current_Likes)},
        {"Coins", text(GameSetting.Current_Coins)},
        {"Type_Level", text(GameSetting.Type_Level)},
        {"GOAL", text(GameSetting.GOAL)},
        {"NumPlayLevel", text(Storage().GetInt(PlayCountKey))},
        {"ItemFire", BrokenAgainText(LEVEL_TYPE::NO_BURN)},
        {"ItemRecycle", BrokenAgainText(LEVEL_TYPE::NO_RECYLE)},  // food thrown away
        {"CusLeave", BrokenAgainText(LEVEL_TYPE::NO_CUSTOMER_LEAVE)},
        {"LstCusID", RowsOfServedGuests()},
        {"LstBoostUsingGameplay", BoosterNumbers()},
        {"Coins_Combo", text(GameSetting.Coins_Combo)},
        {"Coins_Level", text(GameSetting.Current_Coins - GameSetting.Coins_Combo)},
        {"GameWin", text(won)},
        {"Gamelost", text(lost)},  // why the level was lost: `typelost` of InitGameLose; 0 after a win
    });
}
