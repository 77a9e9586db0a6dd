#include "state/Achievements.h"

#include "platform/store/KeyValueStore.h"
#include "state/UserDataUtils.h"

void AddScoreAchiment(int type, int number) {
    std::string key = "ScoreType" + std::to_string(type);
    UserDataUtils::SetInt(key, Store().GetInt(key) + number);
}
