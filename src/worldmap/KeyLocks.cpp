#include "worldmap/KeyLocks.h"

#include <algorithm>

#include "platform/store/KeyValueStore.h"
#include "state/GameSetting.h"
#include "state/LevelProgress.h"
#include "state/Restaurants.h"
#include "state/UserDataUtils.h"
#include "worldmap/WorldProgress.h"

namespace {
void SetLock(const WorldProgress& now, int lock) {
    UserDataUtils::SetInt("LevelKeyLock" + std::to_string(now.world), lock);
    if (now.world == GameSetting.IDWorldMap) GameSetting._indexLevelKey = lock;
}

// A saved game from elsewhere may lack locks and restaurants that the player has passed, or keys that he took.
void CatchUp(const WorldProgress& now) {
    const int keys = static_cast<int>(now.keysTaken.size()), lock = std::max(1, (now.newest + 8) / 10) * 10 + 1;
    if (now.keys < keys) UserDataUtils::SetInt("CurentKey" + std::to_string(now.world), keys);
    if (now.lock < lock) SetLock(now, lock);
    for (const Restaurant& one : Restaurants)
        if (one.world == now.world && one.firstLevel > 1 && one.firstLevel < now.newest &&
            !now.openRestaurants.contains(one.id))
            UserDataUtils::SetInt("UnlockRes" + std::to_string(one.id), 1);
}
}  // namespace

void KeyLocks::Load(int world) {
    const World* its = FindWorld(world);
    if (!its) return;
    GameSetting.IDWorldMap = world;
    GameSetting.maxLevelWorld = its->levels;
    Store().Batch([world] { CatchUp(WorldProgress::Of(world)); });
    GameSetting._indexLevelKey = WorldProgress::Of(world).lock;
    GameSetting.CurentKey = LevelProgress::Keys(world);
    GameSetting.CurentCard = LevelProgress::Cards();
}

bool KeyLocks::OpenLevels(int world) {
    auto now = WorldProgress::Of(world);
    if (!now.HasKeysForLock() || now.lock > now.levels || now.RestaurantToOpen() != 0) return false;
    Store().Batch([&] {
        UserDataUtils::SetString("Unlock" + std::to_string(world) + std::to_string(now.lock), "Ok");
        SetLock(now, now.lock + 10);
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
        SetLock(now, now.lock + (its->firstLevel == 1 ? 0 : 10));
    });
    return true;
}
