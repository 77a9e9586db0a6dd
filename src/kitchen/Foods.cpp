#include "kitchen/Foods.h"

#include "platform/storage/KeyValueStore.h"
#include "state/GameSetting.h"
#include "state/Restaurants.h"
#include "state/UserDataUtils.h"

namespace {
std::string Key(int food) {
    const Restaurant* restaurant = FindRestaurant(GameSetting.IDRestaurant);
    return std::string((restaurant ? *restaurant : Restaurants[0]).foodKeyPrefix) + std::to_string(food);
}

bool IsReached(int food) {
    int level = GameSetting.UnlockFood[food];
    return level > 0 && GameSetting.Num_Levels >= level;
}
}

bool IsFoodInPlay(int food) { return IsReached(food) && Storage().HasKey(Key(food)); }
bool IsFoodNew(int food) { return IsReached(food) && !Storage().HasKey(Key(food)); }
void MarkFoodUnveiled(int food) { UserDataUtils::SetString(Key(food), "OK"); }
