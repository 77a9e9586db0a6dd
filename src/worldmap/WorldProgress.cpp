#include "worldmap/WorldProgress.h"

#include <algorithm>
#include <numeric>

#include "state/LevelProgress.h"
#include "state/Restaurants.h"

WorldProgress WorldProgress::Of(int world) {
    WorldProgress progress;
    progress.world = world;
    if (const World* info = FindWorld(world)) progress.levels = info->levels;
    progress.currentLevel = std::clamp(LevelProgress::CurrentLevel(world), 1, progress.levels);
    progress.nextGate = LevelProgress::NextGate(world);
    progress.keys = LevelProgress::Keys(world);
    for (int level = 1; level <= progress.levels; ++level) {
        progress.stars.push_back(LevelProgress::Rank(world, level));
        if (LevelProgress::HasKey(world, level)) progress.keysTaken.insert(level);
    }
    for (const Restaurant& restaurant : Restaurants)
        if (LevelProgress::IsRestaurantOpen(restaurant.id)) progress.openRestaurants.insert(restaurant.id);
    return progress;
}

int WorldProgress::Stars(int level) const {
    return level >= 1 && level <= static_cast<int>(stars.size()) ? stars[static_cast<size_t>(level) - 1] : 0;
}

int WorldProgress::AllStars() const { return std::accumulate(stars.begin(), stars.end(), 0); }

int WorldProgress::RestaurantToOpen() const {
    for (const Restaurant& restaurant : Restaurants)
        if (restaurant.world == world && !openRestaurants.contains(restaurant.id) &&
            (restaurant.firstLevel == 1 || (restaurant.firstLevel == nextGate && HasKeysForGate())))
            return restaurant.id;
    return 0;
}

bool WorldProgress::WaitsForFirstRestaurant() const {
    int next = RestaurantToOpen();
    return next != 0 && FindRestaurant(next)->firstLevel == 1;
}

int WorldProgress::RestaurantToUpgrade() const {
    int last = 0;
    for (const Restaurant& restaurant : Restaurants)
        if (restaurant.world == world && openRestaurants.contains(restaurant.id)) last = restaurant.id;
    return last;
}

// At a lock or at the end of the world, with keys missing: no new level can be played.
bool WorldProgress::IsStuck() const {
    return !HasKeysForGate() && (currentLevel == nextGate || currentLevel == levels);
}

int WorldProgress::MissingKey() const {  // among the ten levels before the lock, then among all earlier ones
    int end = std::min(nextGate, levels + 1);
    for (int from : {nextGate - 10, 1})
        for (int level = std::max(from, 1); level < end; ++level)
            if (!keysTaken.contains(level)) return level;
    return 0;
}

int WorldProgress::WithStarsLeft(int from) const {  // searches down to the first level, then up to the last
    for (int level = from; level >= 1; --level)
        if (Stars(level) < 3) return level;
    for (int level = from; level <= levels; ++level)
        if (Stars(level) < 3) return level;
    return 0;
}

int WorldProgress::LevelOfNextKey() const { return IsStuck() ? MissingKey() : currentLevel; }

int WorldProgress::LevelToImprove(int shown) const {
    if (IsStuck()) return MissingKey();
    return currentLevel < levels ? currentLevel : WithStarsLeft(shown);
}

int WorldProgress::LevelForRestaurant() const {
    if (currentLevel != nextGate) return 0;
    for (int level = 1; level <= levels; ++level)
        if (!keysTaken.contains(level)) return level;
    return 0;
}

int WorldProgress::LevelOfQuickPlay() const {
    if (WaitsForFirstRestaurant()) return 0;
    if (currentLevel < levels) return IsStuck() ? MissingKey() : currentLevel;
    if (Stars(levels) == 0) return levels;
    return IsStuck() ? MissingKey() : WithStarsLeft(levels);
}

int WorldProgress::LevelToOpen(int playedLast) const {
    if (HasAllKeys()) return 0;
    bool wonNewest = playedLast == currentLevel - 1;
    if (!wonNewest && playedLast < nextGate - 10) return 0;  // went back to an earlier part of the world
    if (currentLevel == nextGate && !HasKeysForGate()) return MissingKey();
    if (currentLevel == levels && !HasKeysForGate() && Stars(levels) > 0) return MissingKey();
    if (!wonNewest && currentLevel == nextGate - 1 && keys == nextGate - 1) return 0;
    return WaitsForFirstRestaurant() ? 0 : currentLevel;
}

int WorldProgress::LevelToShow(int playedLast) const {
    return playedLast > 0 && playedLast < currentLevel - 1 ? playedLast : currentLevel;
}
