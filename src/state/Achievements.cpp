#include "state/Achievements.h"

#include "platform/storage/KeyValueStore.h"
#include "state/GameSetting.h"
#include "state/UserDataUtils.h"

void AddScoreAchiment(int achievement, int count) {
    // Restaurants that are only for testers belong to world 0, and levels there don't count. Outside a level, 0 only
    // means that no world has been opened since the game started.
    if (GameSetting.isStartGame && GameSetting.IDWorldMap == 0) return;
    std::string key = "ScoreType" + std::to_string(achievement);
    UserDataUtils::SetInt(key, Storage().GetInt(key) + count);
}
