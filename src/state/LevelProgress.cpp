#include "state/LevelProgress.h"

#include "platform/store/KeyValueStore.h"
#include "state/GameSetting.h"
#include "state/Restaurants.h"
#include "state/UserDataUtils.h"

namespace {
std::string Of(const char* key, int world) { return key + std::to_string(world); }
std::string Of(const char* key, int world, int level) {
    return key + std::to_string(world) + "_" + std::to_string(level);
}

int Raise(const std::string& key) {
    int number = Store().GetInt(key) + 1;
    UserDataUtils::SetInt(key, number);
    return number;
}

void OpenNextLevel(const World& world) {
    int next = std::min(GameSetting.Num_Levels + 1, world.levels);
    if (next <= LevelProgress::NewestLevel(world.id, 0)) return;
    UserDataUtils::SetInt(Of("Levels", world.id), next);
    UserDataUtils::SetString("MAX_LEVEL", std::to_string(LevelsBefore(world.id) + next) + "-" +
                                              std::to_string(GameSetting.RankLevel));
}
}

int LevelProgress::NewestLevel(int world, int ofNewPlayers) {
    return Store().GetInt(Of("Levels", world), ofNewPlayers);
}
int LevelProgress::Rank(int world, int level) {
    return std::clamp(Store().GetInt(Of("RankLevel_", world, level)), 0, 3);
}

bool LevelProgress::HasKey(int world, int level) { return Store().HasKey(Of("GetKeyDone_", world, level)); }
bool LevelProgress::HasCard(int world, int level) { return Store().HasKey(Of("GetCardDone_", world, level)); }
int LevelProgress::Keys(int world) { return Store().GetInt(Of("CurentKey", world)); }
int LevelProgress::Cards() { return Store().GetInt("CurentCard"); }

bool LevelProgress::AwardKey(int world, int level) {
    if (HasKey(world, level)) return false;
    Store().Batch([&] {
        int keys = Raise(Of("CurentKey", world));
        if (world == GameSetting.IDWorldMap) GameSetting.CurentKey = keys;
        UserDataUtils::SetString(Of("GetKeyDone_", world, level), "ok");
    });
    return true;
}

bool LevelProgress::AwardCard(int world, int level) {
    if (HasCard(world, level)) return false;
    Store().Batch([&] {
        GameSetting.CurentCard = Raise("CurentCard");
        UserDataUtils::SetString(Of("GetCardDone_", world, level), "ok");
    });
    return true;
}

void LevelProgress::RecordWin() {
    const World* world = FindWorld(GameSetting.IDWorldMap);
    if (!world || GameSetting.Num_Levels < 1) return;
    int level = GameSetting.Num_Levels, rank = GameSetting.RankLevel;
    Store().Batch([&] {
        if (GameSetting.IndexRankKey == rank && AwardKey(world->id, level)) GameSetting.isShowKey = true;
        if (GameSetting.IndexRankCard == rank && AwardCard(world->id, level)) GameSetting.isShowCard = true;
        int stars = Raise(Of("CurrentStarWorld", world->id));
        (world->id == 1   ? GameSetting.CurrentStarWorld1
         : world->id == 2 ? GameSetting.CurrentStarWorld2
                          : GameSetting.CurrentStarWorld3) = stars;
        OpenNextLevel(*world);
        UserDataUtils::SetInt(Of("RankLevel_", world->id, level), rank);
    });
    auto& list = GameSetting.LstStar;
    if (list.size() < static_cast<size_t>(level)) list.resize(static_cast<size_t>(level));
    list[static_cast<size_t>(level) - 1] = rank;
}
