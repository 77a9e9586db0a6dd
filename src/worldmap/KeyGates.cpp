#include "worldmap/KeyGates.h"

#include <algorithm>
#include <string>

#include "platform/storage/KeyValueStore.h"
#include "state/GameSetting.h"
#include "state/LevelProgress.h"
#include "state/Restaurants.h"
#include "state/UserDataUtils.h"
#include "worldmap/WorldProgress.h"

namespace {
// In a saved game from another device, gates and restaurants may still be locked although the player is past
// them, or the number of keys may be too low.
void RepairGaps(const WorldProgress& progress) {
    // The last level of a world stays current after it is won. If a new version of the game has added levels behind it,
    // the next one has to be unlocked here, because a level with three stars can't be won again. If the next one is won,
    // too, a tester has jumped back.
    if (progress.Stars(progress.currentLevel) > 0 && progress.Stars(progress.currentLevel + 1) == 0)
        LevelProgress::UnlockLevelsUpTo(progress.world, std::min(progress.currentLevel + 1, progress.levelCount));
    const int minKeys = static_cast<int>(progress.levelsWithWonKey.size()),
              minGate = KeyGates::NextGate(progress.currentLevel);
    if (progress.keyCount < minKeys) LevelProgress::SetKeyCount(progress.world, minKeys);
    if (progress.nextGate < minGate) LevelProgress::SetNextGate(progress.world, minGate);
    for (const Restaurant& restaurant : Restaurants)
        if (restaurant.world == progress.world && restaurant.firstLevel > 1 &&
            restaurant.firstLevel < progress.currentLevel && !progress.openRestaurants.contains(restaurant.id))
            LevelProgress::OpenRestaurant(restaurant.id);
}
}  // namespace

// Calculates the gate from the level alone; LevelProgress::NextGate reads the stored one, which moves on when the
// player opens a gate. At level 11, the player may still be before the gate at 11; at level 12, they are past it.
int KeyGates::NextGate(int currentLevel) {
    const int gateNumber = std::max(1, (currentLevel + LevelsBetweenGates - 2) / LevelsBetweenGates);
    return gateNumber * LevelsBetweenGates + 1;
}

void KeyGates::EnterWorld(int world) {
    const World* worldInfo = FindWorld(world);
    if (!worldInfo) return;
    GameSetting.IDWorldMap = world;
    GameSetting.maxLevelWorld = worldInfo->levelCount;
    Storage().Batch([world] { RepairGaps(WorldProgress::Of(world)); });
    // Nothing reads these three or maxLevelWorld at present.
    GameSetting._indexLevelKey = LevelProgress::NextGate(world);
    GameSetting.CurentKey = LevelProgress::KeyCount(world);
    GameSetting.CurentCard = LevelProgress::CardCount();
}

bool KeyGates::UnlockLevels(int world) {
    auto progress = WorldProgress::Of(world);
    const bool isEndOfWorld = progress.nextGate > progress.levelCount,
               mustOpenRestaurant = progress.RestaurantToOpen() != 0;
    if (!progress.HasKeysForGate() || isEndOfWorld || mustOpenRestaurant) return false;
    Storage().Batch([&] {
        // This key is stored and synchronised with the saved game, but nothing reads it.
        UserDataUtils::SetString("Unlock" + std::to_string(world) + std::to_string(progress.nextGate), "Ok");
        LevelProgress::SetNextGate(world, progress.nextGate + LevelsBetweenGates);
    });
    return true;
}

bool KeyGates::OpenRestaurant(int restaurant) {
    const Restaurant* info = FindRestaurant(restaurant);
    if (!info) return false;
    auto progress = WorldProgress::Of(info->world);
    if (progress.RestaurantToOpen() != restaurant) return false;
    const bool isBehindGate = info->firstLevel > 1;
    Storage().Batch([&] {
        LevelProgress::OpenRestaurant(restaurant);  // only stores that it is open
        LevelProgress::SetNextGate(info->world, progress.nextGate + (isBehindGate ? LevelsBetweenGates : 0));
    });
    return true;
}
