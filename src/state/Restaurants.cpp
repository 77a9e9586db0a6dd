/*
 * Looks up worlds, restaurants and levels in the constexpr tables of the header. The lookups rely
 * on the order and numbering of the rows, much of which is checked when the program is compiled.
 * Levels come in two forms, counted within a world or through all worlds; LevelsBefore and
 * ToWorldLevel convert between them.
 */
#include "state/Restaurants.h"

#include <algorithm>
#include <iterator>

#include "platform/scene/Stage.h"

static_assert(
    [] {
        int expectedId = 1;
        for (const Restaurant& restaurant : Restaurants) {
            // FindRestaurant uses id - 1 as an index, which works only with ids that run 1, 2, 3
            // in table order.
            if (restaurant.id != expectedId++) return false;
            const bool isOnMap = restaurant.world != 0;
            if (isOnMap && (restaurant.outlineColour.empty() || !restaurant.achievement)) return false;
        }
        // The levels of a world must be divided among its restaurants without gaps.
        for (const World& world : Worlds) {
            // For world 1 this goes 10, 40, 70 and must end at its levelCount of 70. A gap or a
            // wrong order stops it early and the build fails. World 0 has no row in Worlds, so its
            // levels aren't checked.
            int lastLevel = 0;  // of the restaurants so far
            for (const Restaurant& restaurant : Restaurants)
                if (restaurant.world == world.id && restaurant.firstLevel == lastLevel + 1)
                    lastLevel = restaurant.lastLevel;
            if (lastLevel != world.levelCount) return false;
        }
        return true;
    }(),
    "restaurants need consecutive numbers and levels; those on a map also need an outline colour and an "
    "achievement");

// The id minus 1 is the index, so the rows of Worlds must also be numbered from 1 without gaps.
const World* FindWorld(int id) { return id >= 1 && id <= std::ssize(Worlds) ? &Worlds[id - 1] : nullptr; }

const Restaurant* FindRestaurant(int id) {
    return id >= 1 && id <= std::ssize(Restaurants) ? &Restaurants[id - 1] : nullptr;
}

const Restaurant* RestaurantOfLevel(int world, int level) {
    // The table lists the restaurants of a world in the order of their levels. A level below 1 gets the first.
    const Restaurant* found = nullptr;
    // Level 35 of world 2 takes restaurant 4 first, then 5, which starts at 31, but not 6, which
    // starts at 61. An unknown world gives null.
    for (const Restaurant& restaurant : Restaurants)
        if (restaurant.world == world && (!found || level >= restaurant.firstLevel)) found = &restaurant;
    return found;
}

std::string LandmarkPicture(const Restaurant& restaurant, bool isOpen) {
    return "map" + std::to_string(restaurant.world) + "/parts/landmark-" + std::string(restaurant.theme) +
           (isOpen ? "" : "-locked");
}

static bool IsCurrentSceneIn(const auto& table) {
    return std::ranges::any_of(table, [](auto& row) { return row.scene == TheStage().SceneIndex(); });
}
bool IsPlayerOnMap() { return IsCurrentSceneIn(Worlds); }
bool IsPlayerInKitchen() { return IsCurrentSceneIn(Restaurants); }

int LevelsBefore(int world) {
    int levels = 0;
    for (const World& row : Worlds)
        if (row.id < world) levels += row.levelCount;
    return levels;
}

WorldLevel ToWorldLevel(int globalLevel) {
    // Global level 160 isn't above the 160 levels before world 3, so it becomes level 160 - 70 =
    // 90 of world 2, while 161 is level 1 of world 3. Numbers below 1 end at world 1 and those
    // above 250 stay in world 3, with a level outside its range.
    const World* world = std::end(Worlds) - 1;  // searches from the last world to the first
    while (world != std::begin(Worlds) && globalLevel <= LevelsBefore(world->id)) --world;
    return {world->id, globalLevel - LevelsBefore(world->id)};
}
