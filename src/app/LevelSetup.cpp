#include "app/LevelSetup.h"

#include <exception>
#include <string>

#include "app/Boosters.h"
#include "app/Packs.h"
#include "app/ProcessLoading.h"
#include "platform/base/Log.h"
#include "state/Common.h"
#include "state/ConnectDB.h"
#include "state/GameConstan.h"
#include "state/GameData.h"
#include "state/GameSetting.h"
#include "state/Items.h"
#include "state/Restaurants.h"

namespace {
bool ReadLevel(int restaurant, int level, int rank) {
    std::string suffix = std::to_string(restaurant) + std::to_string(rank);  // "32": restaurant 3, second star
    try {
        if (!ConnectDB.LoadInfoGameplay("GamePlay" + suffix, level)) return false;
        ConnectDB.LoadCusNum("Cus_Order" + suffix, level);
    } catch (const std::exception& error) {  // there are no tables for this restaurant and rank
        LogError(error.what());
        return false;
    }
    if (GameSetting.Max_Cus == 0) LogError("level " + std::to_string(level) + " has no guests");
    return GameSetting.Max_Cus > 0;
}
}

bool LoadLevel(int restaurant, int level, int rank) {
    const Restaurant* found = FindRestaurant(restaurant);
    if (!found) {
        LogError("there is no restaurant " + std::to_string(restaurant));
        return false;
    }
    // Copies two base classes of GameSetting, to restore them if the level can't be read.
    const LevelSetting levelBefore = GameSetting;
    const ProgressSetting progressBefore = GameSetting;
    GameSetting.IDWorldMap = found->world;
    GameSetting.IDRestaurant = restaurant;
    GameSetting.Num_Levels = level;
    GameSetting.RankLevel = rank;
    if (!ReadLevel(restaurant, level, rank)) {
        static_cast<LevelSetting&>(GameSetting) = levelBefore;
        static_cast<ProgressSetting&>(GameSetting) = progressBefore;
        return false;
    }
    // The stars of this level that also bring a key or a card; 0: none. In a testers' restaurant both stay 0,
    // because LoadIndexRankKey finds no row for it.
    GameSetting.IndexRankKey = GameSetting.IndexRankCard = 0;
    ConnectDB.LoadIndexRankKey(level);
    ConnectDB.LoadUnlockFood(restaurant);
    ConnectDB.LoadTimeInitCus(level);  // the time between two guests

    GameSetting.isStartGame = false;  // the previous level is over
    // The previous attempt may have used up the last booster of a kind.
    for (const Booster& booster : ChosenBoosters()) GameSetting.*booster.isChosen = booster.Count() > 0;
    GameSetting.isUsingSpeed &= GameData.boostShoeSpeed > 0;  // the speed booster isn't in ChosenBoosters()
    LoadFoodPrice();
    if (restaurant == 1)  // only the donut shop has decorations that make guests more patient
        GameSetting.TIME_CUS += static_cast<float>(Common.Res1_DecoFlower_Bonus + Common.Res1_DecoChair_Bonus);

    GameSetting.Current_Coins_Temp = GameConstan.GetCoin();  // the map's wallet counts up from here
    GameSetting.Current_Gems_Temp = GameConstan.GetGem();
    return true;
}

bool PlayLevel(int restaurant, int level, int rank) {
    if (!LoadLevel(restaurant, level, rank)) return false;
    GameSetting.FromTitleOrResort() = false;  // for the map, which opens after the level
    return ProcessLoading::StartLoading(FindRestaurant(restaurant)->scene);
}

void PlayAgain() {
    if (PlayLevel(GameSetting.IDRestaurant, GameSetting.Num_Levels, GameSetting.RankLevel)) return;
    ProcessLoading::StartLoading(Packs::SelectInstalledWorld().scene);
}
