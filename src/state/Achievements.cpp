#include "state/Achievements.h"

#include <string>

#include "platform/storage/KeyValueStore.h"
#include "state/GameSetting.h"
#include "state/StoredTime.h"
#include "state/UserDataUtils.h"

void AddScoreAchiment(int achievement, int count) {
    // During a level in the testers' restaurants (world 0), nothing counts. Outside levels, everything does: there,
    // IDWorldMap may be 0 only because the game hasn't read the player's world yet.
    if (GameSetting.isStartGame && GameSetting.IDWorldMap == 0) return;
    std::string key = "ScoreType" + std::to_string(achievement);
    UserDataUtils::SetInt(key, Storage().GetInt(key) + count);
}

void CountDayPlayed() {
    constexpr int DaysPlayedAchievement = 1;  // its number in content/balance/awards.txt
    auto lastCounted = StoredTime("TIME_PLAY");
    if (lastCounted && Now() - *lastCounted < SecondsPerDay) return;
    AddScoreAchiment(DaysPlayedAchievement);
    UserDataUtils::SetString("TIME_PLAY", Now().ToString());
}
