#include "state/Achievements.h"

#include "platform/storage/KeyValueStore.h"
#include "state/GameSetting.h"
#include "state/UserDataUtils.h"

void AddScoreAchiment(int type, int count) {
    // Levels of the restaurants that are only for testers, which belong to no world, don't count.
    if (GameSetting.isStartGame && !GameSetting.IDWorldMap) return;
    std::string key = "ScoreType" + std::to_string(type);
    UserDataUtils::SetInt(key, Storage().GetInt(key) + count);
}
