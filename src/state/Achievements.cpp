#include "state/Achievements.h"

#include "platform/storage/KeyValueStore.h"
#include "state/GameSetting.h"
#include "state/UserDataUtils.h"

void AddScoreAchiment(int type, int number) {
    if (GameSetting.isStartGame && !GameSetting.IDWorldMap) return;  // the testers' kitchens don't count
    std::string key = "ScoreType" + std::to_string(type);
    UserDataUtils::SetInt(key, Storage().GetInt(key) + number);
}
