#include "worldmap/WorldProgress.h"

#include <algorithm>
#include <numeric>

#include "state/LevelProgress.h"
#include "state/Restaurants.h"

WorldProgress WorldProgress::Of(int world) {
    WorldProgress progress;
    progress.world = world;
    if (const World* info = FindWorld(world)) progress.levelCount = info->levelCount;
    progress.currentLevel = std::clamp(LevelProgress::CurrentLevel(world), 1, progress.levelCount);
    progress.nextGate = LevelProgress::NextGate(world);
    progress.keyCount = LevelProgress::KeyCount(world);
    for (int level = 1; level <= progress.levelCount; ++level) {
        progress.stars.push_back(LevelProgress::StarsWon(world, level));
        if (LevelProgress::HasLevelKey(world, level)) progress.levelsWithWonKey.insert(level);
    }
    for (const Restaurant& restaurant : Restaurants)
        if (LevelProgress::IsRestaurantOpen(restaurant.id)) progress.openRestaurants.insert(restaurant.id);
    return progress;
}

int WorldProgress::Stars(int level) const {
    return level >= 1 && level <= static_cast<int>(stars.size()) ? stars[static_cast<size_t>(level) - 1] : 0;
}

int WorldProgress::WonStars() const { return std::accumulate(stars.begin(), stars.end(), 0); }

int WorldProgress::RestaurantToOpen() const {
    for (const Restaurant& restaurant : Restaurants)
        if (restaurant.world == world && !openRestaurants.contains(restaurant.id) &&
            (restaurant.firstLevel == 1 || (restaurant.firstLevel == nextGate && HasKeysForGate())))
            return restaurant.id;
    return 0;
}

bool WorldProgress::MustOpenFirstRestaurant() const {
    int next = RestaurantToOpen();
    return next != 0 && FindRestaurant(next)->firstLevel == 1;
}

int WorldProgress::RestaurantToUpgrade() const {
    int lastOpen = 0;
    for (const Restaurant& restaurant : Restaurants)
        if (restaurant.world == world && openRestaurants.contains(restaurant.id)) lastOpen = restaurant.id;
    return lastOpen;
}

// The player lacks keys and has reached the gate or the last level, which stays current after it is won.
bool WorldProgress::IsStuck() const {
    return !HasKeysForGate() && (currentLevel == nextGate || currentLevel == levelCount);
}

// Searches the levels between the previous gate and the next one first, then those before the previous gate.
int WorldProgress::LevelOfMissingKey() const {
    int end = std::min(nextGate, levelCount + 1);
    for (int from : {nextGate - LevelsBetweenGates, 1})
        for (int level = std::max(from, 1); level < end; ++level)
            if (!levelsWithWonKey.contains(level)) return level;
    return 0;
}

// Searches from a level down to the first one, then up to the last.
int WorldProgress::LevelWithStarsLeft(int from) const {
    for (int level = from; level >= 1; --level)
        if (Stars(level) < 3) return level;
    for (int level = from; level <= levelCount; ++level)
        if (Stars(level) < 3) return level;
    return 0;
}

int WorldProgress::LevelOfNextKey() const { return IsStuck() ? LevelOfMissingKey() : currentLevel; }

int WorldProgress::LevelWithMoreToWin(int shownLevel) const {
    if (IsStuck()) return LevelOfMissingKey();
    return currentLevel < levelCount ? currentLevel : LevelWithStarsLeft(shownLevel);
}

// At a gate, unlike LevelOfMissingKey, this always searches from level 1 on.
int WorldProgress::LevelToUnlockRestaurant() const {
    if (currentLevel != nextGate) return QuickPlayLevel();
    for (int level = 1; level <= levelCount; ++level)
        if (!levelsWithWonKey.contains(level)) return level;
    return 0;
}

int WorldProgress::QuickPlayLevel() const {
    if (MustOpenFirstRestaurant()) return 0;
    if (currentLevel < levelCount) return IsStuck() ? LevelOfMissingKey() : currentLevel;
    if (Stars(levelCount) == 0) return levelCount;
    return IsStuck() ? LevelOfMissingKey() : LevelWithStarsLeft(levelCount);
}

int WorldProgress::LevelToOpen(int lastPlayed) const {
    if (HasAllKeys()) return 0;
    // Usually, the player has just won the previous level for the first time, which has unlocked the current one.
    const bool cameFromPreviousLevel = lastPlayed == currentLevel - 1;
    if (!cameFromPreviousLevel && lastPlayed < nextGate - LevelsBetweenGates)
        return 0;  // the player comes from an earlier part of the world or from no level
    if (currentLevel == nextGate && !HasKeysForGate()) return LevelOfMissingKey();
    if (currentLevel == levelCount && !HasKeysForGate() && Stars(levelCount) > 0) return LevelOfMissingKey();
    if (!cameFromPreviousLevel && currentLevel == nextGate - 1 && keyCount == nextGate - 1)
        return 0;  // the player already has all keys for the gate
    return MustOpenFirstRestaurant() ? 0 : currentLevel;
}

int WorldProgress::LevelToScrollTo(int lastPlayed) const {
    return lastPlayed > 0 && lastPlayed < currentLevel - 1 ? lastPlayed : currentLevel;
}
