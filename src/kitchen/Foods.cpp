#include "kitchen/Foods.h"

#include "platform/storage/KeyValueStore.h"
#include "state/GameSetting.h"
#include "state/Restaurants.h"
#include "state/UserDataUtils.h"

namespace {
// The key that is in local storage once the food has been introduced.
std::string FoodKey(int food) {
    const Restaurant* restaurant = FindRestaurant(GameSetting.IDRestaurant);
    return std::string((restaurant ? *restaurant : Restaurants[0]).foodKeyPrefix) + std::to_string(food);
}

bool IsLevelReached(int food) {
    int level = GameSetting.UnlockFood[food];  // 0: the restaurant has no such food
    return level > 0 && GameSetting.Num_Levels >= level;
}
}

bool IsFoodUnlocked(int food) { return IsLevelReached(food) && Storage().HasKey(FoodKey(food)); }
bool IsFoodNew(int food) { return IsLevelReached(food) && !Storage().HasKey(FoodKey(food)); }
// UserDataUtils writes to local storage, too, and queues the value for the next sync with the game server.
void MarkFoodIntroduced(int food) { UserDataUtils::SetString(FoodKey(food), "OK"); }
