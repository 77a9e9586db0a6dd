#include "kitchen/Foods.h"

#include "platform/store/KeyValueStore.h"
#include "state/GameSetting.h"
#include "state/UserDataUtils.h"

namespace {
// The stored keys follow an older numbering of the restaurants.
std::string Key(int food) {
    static constexpr const char* keys[]{"Res1_Food",       "UnlockRes3_Food", "Res2_Food", "Res7_Food",
                                        "UnlockRes8_Food", "UnlockRes9_Food", "Res4_Food", "UnlockRes5_Food",
                                        "UnlockRes6_Food", "Res8_Food",       "Res6_Food"};
    int restaurant = std::clamp(GameSetting.IDRestaurant, 1, static_cast<int>(std::size(keys)));
    return keys[restaurant - 1] + std::to_string(food);
}

bool IsReached(int food) {
    int level = GameSetting.UnlockFood[food];
    return level > 0 && GameSetting.Num_Levels >= level;
}
}

bool IsFoodInPlay(int food) { return IsReached(food) && Store().HasKey(Key(food)); }
bool IsFoodNew(int food) { return IsReached(food) && !Store().HasKey(Key(food)); }
void RememberFood(int food) { UserDataUtils::SetString(Key(food), "OK"); }
