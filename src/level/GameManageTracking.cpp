// Reports the end of a level to the analytics.
#include "app/MyFirebaseTracking.h"
#include "level/GameManage.h"
#include "platform/base/Json.h"
#include "platform/storage/KeyValueStore.h"
#include "state/GameData.h"
#include "state/GameSetting.h"
#include "state/LevelRules.h"

namespace {
// "True" if this rule was broken again after a second chance.
std::string BrokeAgain(LEVEL_TYPE rule) {
    return GameSetting.isUsedChanceBoost && HasRule(rule) && IsRuleBroken() ? "True" : "False";
}

// How often each was used: no burning, half the cooking time, double coins, more guests, more time, second chance,
// speed, patience. Despite the name, the last number is how many fast-cook boosters the player has left.
std::string BoostersUsed() {
    Json::List counts;
    for (int uses : {int{GameSetting.isNofire}, int{GameSetting.isNoTimer}, int{GameSetting.isNoPrice},
                     GameSetting.Count_NMC, GameSetting.Count_NMT, GameSetting.Count_2nd,
                     GameSetting.Count_Speed, GameSetting.Count_Pacitence, int{GameData.boostFastCook}})
        counts.emplace_back(std::to_string(uses));
    return Json(counts).Serialize();
}

// The served guests, each by the row of their order in the level's table, from 1.
std::string RowsOfServedGuests() {
    Json::List rows;
    for (int row : GameSetting.LstCusID) rows.emplace_back(row);
    return Json(rows).Serialize();
}
}

void GameManage::SendTracking(int won, int lost) {
    auto text = [](int number) { return std::to_string(number); };
    MyFirebaseTracking::EndLevel(Json::Object{
        {"XP", "0"},  // levels give no XP, but the reports have a column for it
        {"Dishes", text(GameSetting.Current_Dishes)},
        {"Likes", text(GameSetting.Current_Likes)},
        {"Coins", text(GameSetting.Current_Coins)},
        {"Type_Level", text(GameSetting.Type_Level)},
        {"GOAL", text(GameSetting.GOAL)},
        {"NumPlayLevel", text(Storage().GetInt("CountPlayLevel"))},
        {"ItemFire", BrokeAgain(LEVEL_TYPE::NO_BURN)},
        {"ItemRecycle", BrokeAgain(LEVEL_TYPE::NO_RECYLE)},  // food thrown away
        {"CusLeave", BrokeAgain(LEVEL_TYPE::NO_CUSTOMER_LEAVE)},
        {"LstCusID", RowsOfServedGuests()},
        {"LstBoostUsingGameplay", BoostersUsed()},
        {"Coins_Combo", text(GameSetting.Coins_Combo)},
        {"Coins_Level", text(GameSetting.Current_Coins - GameSetting.Coins_Combo)},
        {"GameWin", text(won)},
        {"Gamelost", text(lost)},
    });
}
