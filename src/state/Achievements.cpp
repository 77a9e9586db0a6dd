#include "state/Achievements.h"

#include "platform/storage/KeyValueStore.h"
#include "state/GameSetting.h"
#include "state/UserDataUtils.h"

void AddScoreAchiment(int achievement, int count) {
    // Levels in the testers' restaurants, which belong to world 0, don't count. IDWorldMap is also 0 before the game
    // has read the player's world, but no level is running then.
    if (GameSetting.isStartGame && GameSetting.IDWorldMap == 0) return;
    std::string key = "ScoreType" + std::to_string(achievement);
    UserDataUtils::SetInt(key, Storage().GetInt(key) + count);
}
