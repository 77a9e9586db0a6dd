#include "kitchen/Foods.h"

#include <string>

#include "platform/storage/KeyValueStore.h"
#include "state/GameSetting.h"
#include "state/LevelProgress.h"
#include "state/Restaurants.h"
#include "state/UserDataUtils.h"

namespace {
// This key is stored when the food is introduced to the player.
std::string FoodKey(int food) {
    const Restaurant* restaurant = FindRestaurant(GameSetting.IDRestaurant);
    return std::string((restaurant ? *restaurant : Restaurants[0]).foodKeyPrefix) + std::to_string(food);
}

bool IsUnlockLevelReached(int food) {
    int unlockLevel = GameSetting.UnlockFood[food];  // 0: the restaurant has no such food
    return unlockLevel > 0 && GameSetting.Num_Levels >= unlockLevel;
}
}

// A new version may introduce a food later. Players who already know it keep it in their current level, although no guest
// orders it there.
bool IsFoodUnlocked(int food) {
    const bool isCurrentLevel = GameSetting.Num_Levels >= LevelProgress::CurrentLevel(GameSetting.IDWorldMap);
    return (IsUnlockLevelReached(food) || isCurrentLevel) && Storage().HasKey(FoodKey(food));
}
bool IsFoodNew(int food) { return IsUnlockLevelReached(food) && !Storage().HasKey(FoodKey(food)); }
// UserDataUtils writes to local storage and also queues the value for the next sync with the game server.
void MarkFoodIntroduced(int food) { UserDataUtils::SetString(FoodKey(food), "OK"); }
