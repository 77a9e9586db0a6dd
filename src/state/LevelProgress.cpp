#include "state/LevelProgress.h"

#include "platform/base/Json.h"
#include "platform/store/KeyValueStore.h"
#include "state/GameSetting.h"
#include "state/Restaurants.h"
#include "state/UserDataUtils.h"

namespace {
std::string Of(const char* key, int world) { return key + std::to_string(world); }
std::string Of(const char* key, int world, int level) {
    return key + std::to_string(world) + "_" + std::to_string(level);
}

void OpenNextLevel(const World& world) {
    int next = std::min(GameSetting.Num_Levels + 1, world.levels);
    if (next <= LevelProgress::NewestLevel(world.id, 0)) return;
    LevelProgress::SetNewestLevel(world.id, next);
    UserDataUtils::SetString("MAX_LEVEL", std::to_string(LevelsBefore(world.id) + next) + "-" +
                                              std::to_string(GameSetting.RankLevel));
}
}

int LevelProgress::NewestLevel(int world, int ofNewPlayers) {
    return Store().GetInt(Of("Levels", world), ofNewPlayers);
}
void LevelProgress::SetNewestLevel(int world, int level) {
    UserDataUtils::SetInt(Of("Levels", world), level);
}
void LevelProgress::OpenLevel(int world, int level) {
    if (NewestLevel(world, 0) < level) SetNewestLevel(world, level);
}
bool LevelProgress::WasEntered(int world) { return Store().HasKey(Of("Levels", world)); }

int LevelProgress::Rank(int world, int level) {
    return std::clamp(Store().GetInt(Of("RankLevel_", world, level)), 0, 3);
}
bool LevelProgress::HasKey(int world, int level) { return Store().HasKey(Of("GetKeyDone_", world, level)); }
bool LevelProgress::HasCard(int world, int level) { return Store().HasKey(Of("GetCardDone_", world, level)); }
int LevelProgress::Keys(int world) { return Store().GetInt(Of("CurentKey", world)); }
void LevelProgress::SetKeys(int world, int keys) {
    UserDataUtils::SetInt(Of("CurentKey", world), keys);
    if (world == GameSetting.IDWorldMap) GameSetting.CurentKey = keys;
}
int LevelProgress::Cards() { return Store().GetInt("CurentCard"); }
void LevelProgress::SetCards(int cards) {
    UserDataUtils::SetInt("CurentCard", cards);
    GameSetting.CurentCard = cards;
}

int LevelProgress::Lock(int world) { return Store().GetInt(Of("LevelKeyLock", world), 11); }
void LevelProgress::SetLock(int world, int level) {
    UserDataUtils::SetInt(Of("LevelKeyLock", world), level);
    if (world == GameSetting.IDWorldMap) GameSetting._indexLevelKey = level;
}
bool LevelProgress::IsRestaurantOpen(int restaurant) {
    return restaurant == 1 || Store().HasKey(Of("UnlockRes", restaurant));
}
void LevelProgress::OpenRestaurant(int restaurant) { UserDataUtils::SetInt(Of("UnlockRes", restaurant), 1); }

bool LevelProgress::IsWorldOpen(int world) { return world == 1 || Store().HasKey(Of("UnlockWorld", world)); }
bool LevelProgress::IsWorldOpenIn(const Json& save, int world) {
    return world == 1 || !save[Of("UnlockWorld", world)].IsNull();
}
void LevelProgress::OpenWorld(int world) { UserDataUtils::SetString(Of("UnlockWorld", world), "ok"); }
bool LevelProgress::IsWorldRewarded(int world) { return Store().HasKey(Of("RewardWorld", world)); }
void LevelProgress::NoteWorldReward(int world) { UserDataUtils::SetString(Of("RewardWorld", world), "done"); }

bool LevelProgress::AwardKey(int world, int level) {
    if (HasKey(world, level)) return false;
    Store().Batch([&] {
        SetKeys(world, Keys(world) + 1);
        UserDataUtils::SetString(Of("GetKeyDone_", world, level), "ok");
    });
    return true;
}

bool LevelProgress::AwardCard(int world, int level) {
    if (HasCard(world, level)) return false;
    Store().Batch([&] {
        SetCards(Cards() + 1);
        UserDataUtils::SetString(Of("GetCardDone_", world, level), "ok");
    });
    return true;
}

void LevelProgress::TakeBack(int world, int level, int rank) {
    Store().Batch([&] {
        UserDataUtils::DeleteKey(Of("GetKeyDone_", world, level));
        if (rank > 0) UserDataUtils::SetInt(Of("RankLevel_", world, level), rank - 1);
    });
}

void LevelProgress::RecordWin() {
    const World* world = FindWorld(GameSetting.IDWorldMap);
    if (!world || GameSetting.Num_Levels < 1) return;
    int level = GameSetting.Num_Levels, rank = GameSetting.RankLevel;
    Store().Batch([&] {
        if (GameSetting.IndexRankKey == rank && AwardKey(world->id, level)) GameSetting.isShowKey = true;
        if (GameSetting.IndexRankCard == rank && AwardCard(world->id, level)) GameSetting.isShowCard = true;
        const std::string count = Of("CurrentStarWorld", world->id);
        const int stars = Store().GetInt(count) + 1;
        UserDataUtils::SetInt(count, stars);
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
