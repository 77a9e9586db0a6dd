/*
 * Moves the lock of a world ahead in steps of ten levels and opens restaurants. Load makes a world
 * the current one, lets CatchUp raise stored values that lag behind, and then copies the results
 * to GameSetting. UnlockLevels and OpenRestaurant each read the progress afresh, and
 * RestaurantToOpen decides between them: while a restaurant is due, only OpenRestaurant with its
 * id can succeed.
 */
#include "worldmap/KeyLocks.h"

#include <algorithm>

#include "platform/storage/KeyValueStore.h"
#include "state/GameSetting.h"
#include "state/LevelProgress.h"
#include "state/Restaurants.h"
#include "state/UserDataUtils.h"
#include "worldmap/WorldProgress.h"

namespace {
// A saved game from elsewhere may lack locks and restaurants that the player has passed, or keys that were
// collected.
void CatchUp(const WorldProgress& progress) {
    const int keys = static_cast<int>(progress.keysTaken.size()), lock = KeyLocks::NextAfter(progress.newest);
    // Keys and lock are only ever raised here, so a lock that is further ahead stays.
    if (progress.keys < keys) LevelProgress::SetKeys(progress.world, keys);
    if (progress.lock < lock) LevelProgress::SetLock(progress.world, lock);
    // Skips a restaurant that starts at level 1 or at the newest level itself: with newest at 11,
    // one that starts at 11 stays closed.
    for (const Restaurant& restaurant : Restaurants)
        if (restaurant.world == progress.world && restaurant.firstLevel > 1 &&
            restaurant.firstLevel < progress.newest && !progress.openRestaurants.contains(restaurant.id))
            LevelProgress::OpenRestaurant(restaurant.id);
}
}  // namespace

// Integer division keeps level 11 before its own lock: 1 to 11 give 11, and 12 gives 20 / 10 * 10
// + 1 = 21. The minimum of 1 is for levels 1 and 2... up to 1, where 9 / 10 is 0.
int KeyLocks::NextAfter(int newest) { return std::max(1, (newest + 8) / 10) * 10 + 1; }

void KeyLocks::Load(int world) {
    const World* info = FindWorld(world);
    if (!info) return;
    GameSetting.IDWorldMap = world;
    GameSetting.maxLevelWorld = info->levels;
    // Must come before the reads below, or they would copy the values from before the repair.
    Storage().Batch([world] { CatchUp(WorldProgress::Of(world)); });
    GameSetting._indexLevelKey = LevelProgress::Lock(world);
    GameSetting.CurentKey = LevelProgress::Keys(world);
    GameSetting.CurentCard = LevelProgress::Cards();
}

bool KeyLocks::UnlockLevels(int world) {
    auto progress = WorldProgress::Of(world);
    // A lock beyond the last level has no more levels behind it.
    if (!progress.HasKeysForLock() || progress.lock > progress.levels || progress.RestaurantToOpen() != 0)
        return false;
    Storage().Batch([&] {
        UserDataUtils::SetString("Unlock" + std::to_string(world) + std::to_string(progress.lock), "Ok");
        LevelProgress::SetLock(world, progress.lock + 10);
    });
    return true;
}

bool KeyLocks::OpenRestaurant(int restaurant) {
    const Restaurant* info = FindRestaurant(restaurant);
    if (!info) return false;
    auto progress = WorldProgress::Of(info->world);
    if (progress.RestaurantToOpen() != restaurant) return false;
    Storage().Batch([&] {
        LevelProgress::OpenRestaurant(restaurant);
        // A restaurant that starts at level 1 has no lock before it, so the lock stays; otherwise
        // it moves on, as from 11 to 21.
        LevelProgress::SetLock(info->world, progress.lock + (info->firstLevel == 1 ? 0 : 10));
    });
    return true;
}
