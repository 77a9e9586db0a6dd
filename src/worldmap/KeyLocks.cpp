#include "worldmap/KeyLocks.h"

#include <algorithm>

#include "platform/store/KeyValueStore.h"
#include "state/GameSetting.h"
#include "state/LevelProgress.h"
#include "state/Restaurants.h"
#include "state/UserDataUtils.h"
#include "worldmap/WorldProgress.h"

namespace {
// A saved game from elsewhere may lack locks and restaurants that the player has passed, or keys that were
// collected.
void CatchUp(const WorldProgress& now) {
    const int keys = static_cast<int>(now.keysTaken.size()), lock = KeyLocks::NextAfter(now.newest);
    if (now.keys < keys) LevelProgress::SetKeys(now.world, keys);
    if (now.lock < lock) LevelProgress::SetLock(now.world, lock);
    for (const Restaurant& one : Restaurants)
        if (one.world == now.world && one.firstLevel > 1 && one.firstLevel < now.newest &&
            !now.openRestaurants.contains(one.id))
            LevelProgress::OpenRestaurant(one.id);
}
}  // namespace

int KeyLocks::NextAfter(int newest) { return std::max(1, (newest + 8) / 10) * 10 + 1; }

void KeyLocks::Load(int world) {
    const World* its = FindWorld(world);
    if (!its) return;
    GameSetting.IDWorldMap = world;
    GameSetting.maxLevelWorld = its->levels;
    Store().Batch([world] { CatchUp(WorldProgress::Of(world)); });
    GameSetting._indexLevelKey = LevelProgress::Lock(world);
    GameSetting.CurentKey = LevelProgress::Keys(world);
    GameSetting.CurentCard = LevelProgress::Cards();
}

bool KeyLocks::OpenLevels(int world) {
    auto now = WorldProgress::Of(world);
    if (!now.HasKeysForLock() || now.lock > now.levels || now.RestaurantToOpen() != 0) return false;
    Store().Batch([&] {
        UserDataUtils::SetString("Unlock" + std::to_string(world) + std::to_string(now.lock), "Ok");
        LevelProgress::SetLock(world, now.lock + 10);
    });
    return true;
}

bool KeyLocks::OpenRestaurant(int restaurant) {
    const Restaurant* its = FindRestaurant(restaurant);
    if (!its) return false;
    auto now = WorldProgress::Of(its->world);
    if (now.RestaurantToOpen() != restaurant) return false;
    Store().Batch([&] {
        LevelProgress::OpenRestaurant(restaurant);
        LevelProgress::SetLock(its->world, now.lock + (its->firstLevel == 1 ? 0 : 10));
    });
    return true;
}
