// Reads the tables that describe a level and its restaurant.
#include <algorithm>
#include <string>

#include "platform/base/Log.h"
#include "state/ConnectDB.h"
#include "state/GameData.h"
#include "state/GameSetting.h"
#include "state/LevelProgress.h"
#include "state/Prices.h"
#include "state/Restaurants.h"
#include "state/config/Columns.h"

namespace {
// The tables may come from a later version of the game, with dishes that can't be cooked here. Guests have a drink
// instead, because every restaurant sells drinks from its first level on.
void ReplaceUnknownDishes() {
    auto isKnown = [](int id) {
        return std::ranges::any_of(Dishes(), [id](const Dish& dish) {
            return dish.restaurant == GameSetting.IDRestaurant && dish.id == id;
        });
    };
    int unknownDish = 0;
    for (auto& [row, guest] : GameSetting._infoCusLevel)
        for (int* dish : {&guest.IDFood1, &guest.IDFood2, &guest.IDFood3}) {
            if (*dish == 0 || isKnown(*dish)) continue;
            unknownDish = *dish;
            *dish = DrinkId;
        }
    if (unknownDish)
        LogWarning("guests have drinks instead of dishes that this version lacks, such as dish " +
                   std::to_string(unknownDish));
}
}  // namespace

bool ConnectDBState::LoadInfoGameplay(const std::string& table, int idLevels) {
    auto& level = GameSetting;
    bool found = LoadRow(table, "Level", idLevels,
                         {{1, &level.Mode_Level},
                          {2, &level.Type_Level},
                          {3, &level.Condition_Level},
                          {4, &level.CUS_NUM},
                          {5, &level.GOAL},
                          {6, &level.TIME_CUS},
                          {8, &level.Bonus3Star},
                          {9, &level.Recommend_Boost},
                          {11, &level.Time_Combo},
                          {12, &level.extraTime}});
    if (!found) LogError("the table " + table + " has no level " + std::to_string(idLevels));
    // The seconds of patience that each served dish restores. If extraTime is 0, the result is infinite, which
    // restores all patience.
    level.calExtraTime = 1 / level.extraTime * level.TIME_CUS;
    return found;
}

// Loads the guests of the level, with their orders and the kind of seat they want.
void ConnectDBState::LoadCusNum(const std::string& table, int idLevel) {
    auto& guests = GameSetting._infoCusLevel;
    guests.clear();
    GameSetting.Max_Cus = 0;
    bool guestsChooseSeats = GameSetting.IDRestaurant <= 3;  // in the other restaurants, they take any seat
    for (const ConfigRow* row : ConnectDB.Table(table).Where("ID_Level", idLevel))
        guests[GameSetting.Max_Cus++] = {.ID = row->Int(1),
                                         .IDFood1 = row->Int(2),
                                         .IDFood2 = row->Int(3),
                                         .IDFood3 = row->Int(4),
                                         .IDPos = guestsChooseSeats ? row->Int(5) : 0};
    ReplaceUnknownDishes();
}

// Loads the shortest time between two guests. Columns 1 to 3 are for the attempts to win the first, second and
// third star.
void ConnectDBState::LoadTimeInitCus(int idLevel) {
    LoadRow("TimeInitCus" + std::to_string(GameSetting.IDWorldMap), "LEVELS", idLevel,
            {{GameSetting.RankLevel, &GameSetting.TimeCreateCustomer}});
}

// Loads the level at which each of the restaurant's foods unlocks.
void ConnectDBState::LoadUnlockFood(int IDRes) {
    LoadRow("FOOD", "IDRestaurant", IDRes, {{1, &GameSetting.UnlockFood[1], 11}});  // columns 1 to 11
}

// Loads which of the level's three stars also brings a key, and which a card.
void ConnectDBState::LoadIndexRankKey(int level) {
    LoadRow("ControllKey_" + std::to_string(GameSetting.IDWorldMap), "Level", level,
            {{1, &GameSetting.IndexRankKey}, {2, &GameSetting.IndexRankCard}});
}

// Loads whether the starter pack (SP) is offered. The restaurant of the current level also becomes the current
// restaurant.
void ConnectDBState::LoadShowSPRest() {
    if (auto* restaurant = RestaurantOfLevel(GameSetting.IDWorldMap, GameData.OnGetLevel()))
        GameSetting.IDRestaurant = restaurant->id;
    LoadRow("RewardRest", "RestID", GameSetting.IDRestaurant, {{3, &GameSetting.SP_Res}});
}

void ConnectDBState::InitStar() {
    const World* world = FindWorld(GameSetting.IDWorldMap);
    if (!world) return;
    int currentLevel = GameData.OnGetLevel();
    GameSetting.LstStar.clear();
    for (int level = 1; level <= world->levelCount; ++level) {
        const bool isLocked = level > currentLevel;
        GameSetting.LstStar.push_back(isLocked ? 0 : LevelProgress::StarsWon(world->id, level));
    }
}
