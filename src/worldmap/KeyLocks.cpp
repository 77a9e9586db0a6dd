#include "worldmap/KeyLocks.h"

#include "platform/store/KeyValueStore.h"
#include "state/GameSetting.h"
#include "state/LevelProgress.h"
#include "state/Restaurants.h"
#include "state/UserDataUtils.h"
#include "worldmap/WorldProgress.h"

namespace {
void RaiseLock(const WorldProgress& now, int by) {
    int lock = now.lock + by;
    UserDataUtils::SetInt("LevelKeyLock" + std::to_string(now.world), lock);
    if (now.world == GameSetting.IDWorldMap) GameSetting._indexLevelKey = lock;
}
}  // namespace

void KeyLocks::Load(int world) {
    const World* its = FindWorld(world);
    if (!its) return;
    GameSetting.IDWorldMap = world;
    GameSetting.maxLevelWorld = its->levels;
    GameSetting._indexLevelKey = WorldProgress::Of(world).lock;
    GameSetting.CurentKey = LevelProgress::Keys(world);
    GameSetting.CurentCard = LevelProgress::Cards();
}

bool KeyLocks::OpenLevels(int world) {
    auto now = WorldProgress::Of(world);
    if (!now.HasKeysForLock() || now.lock > now.levels || now.RestaurantToOpen() != 0) return false;
    Store().Batch([&] {
        UserDataUtils::SetString("Unlock" + std::to_string(world) + std::to_string(now.lock), "Ok");
        RaiseLock(now, 10);
    });
    return true;
}

bool KeyLocks::OpenRestaurant(int restaurant) {
    const Restaurant* its = FindRestaurant(restaurant);
    if (!its) return false;
    auto now = WorldProgress::Of(its->world);
    if (now.RestaurantToOpen() != restaurant) return false;
    Store().Batch([&] {
        UserDataUtils::SetInt("UnlockRes" + std::to_string(restaurant), 1);
        RaiseLock(now, its->firstLevel == 1 ? 0 : 10);
    });
    return true;
}
