// The table of worlds and restaurants. Their packs and stored keys have historical names that don't match today's
// numbers: the map of world 2 is in the pack "map3", and "Res4_Food" belongs to restaurant 7, the BBQ garden.
#pragma once
#include <string>
#include <string_view>

struct World {
    int id;
    int levelCount;
    int scene;                         // number of its map's scene: GameConstan.id_map ...
    std::string_view pack;             // downloaded before the map opens; "": shipped with the game
    std::string_view analyticsSuffix;  // "Map3": analytics call the download "WorldMap3"
};

struct Restaurant {
    int id;
    std::string_view theme;  // name in content/: "donut"
    int world;  // 0: only for testers; such a restaurant is on no map, and wins there don't count
    int scene;
    std::string_view pack;
    int firstLevel, lastLevel;          // numbered within the world, like the level nodes on the map
    std::string_view upgradeKeyPrefix;  // of the upgrade screen's stored keys, such as DONUT_UPGRADE_PROGRESS
    std::string_view foodKeyPrefix;     // of the stored keys that say which foods were introduced
    std::string_view outlineColour;     // for the numbers of won levels on the map
    int achievement;                    // the achievement that counts the levels won there
    bool showsHints;                    // a hand shows an idle player the next tap
    bool hasUpgradeGifts;  // the player gets coins for buying a third, two thirds and all of the upgrades
    int floorPlanOf = 0;   // the restaurant whose doors and routes this one shares; 0: it has its own
};

// id, levels, scene, pack, analyticsSuffix
inline constexpr World Worlds[] = {
    {1, 70, 1, "", ""},
    {2, 90, 10, "map3", "Map3"},
    {3, 90, 9, "map2", "Map2"},
};

// id, theme, world, scene, pack, firstLevel, lastLevel, upgradeKeyPrefix, foodKeyPrefix, outlineColour, achievement,
// showsHints, hasUpgradeGifts, floorPlanOf
inline constexpr Restaurant Restaurants[] = {
    {1, "donut", 1, 2, "", 1, 10, "DONUT", "Res1_Food", "#8f1f4c", 10, true, false},
    {2, "breakfast", 1, 11, "", 11, 40, "BREAKFAST", "UnlockRes3_Food", "#14588f", 16, true, true},
    {3, "burger", 1, 3, "", 41, 70, "BURGER", "Res2_Food", "#8c1f2f", 13, true, false},
    {4, "seafood", 2, 5, "seafood", 1, 30, "SEAFOOD", "Res7_Food", "#173a86", 28, true, true},
    {5, "cakes", 2, 6, "cake", 31, 60, "STEAKHOUSE", "UnlockRes8_Food", "#7d2f92", 30, true, true},
    {6, "grill", 2, 7, "res9", 61, 90, "RES9", "UnlockRes9_Food", "#8f3212", 33, false, true},
    {7, "bbq", 3, 4, "bbq", 1, 30, "BBQ", "Res4_Food", "#6b1a5e", 19, true, true},
    {8, "chicken", 3, 13, "kfc", 31, 60, "KFC", "UnlockRes5_Food", "#173f8c", 22, false, true},
    {9, "pizza", 3, 12, "pizza", 61, 90, "PIZZA", "UnlockRes6_Food", "#96380f", 25, false, true},
    {10, "steakhouse", 0, 15, "", 1, 10, "SUNSET", "Res8_Food", "", 0, false, true},
    {11, "mexican", 0, 16, "", 11, 20, "MEXICAN", "Res6_Food", "", 0, false, true, 10},
};

// Returns the restaurant whose floor plan this one uses, usually itself.
constexpr int FloorPlanOf(int restaurant) {
    for (const Restaurant& row : Restaurants)
        if (row.id == restaurant && row.floorPlanOf) return row.floorPlanOf;
    return restaurant;
}

const World* FindWorld(int id);  // null for unknown numbers and for 0, the world of the testers' restaurants
const Restaurant* FindRestaurant(int id);
const Restaurant* RestaurantOfLevel(int world, int level);  // level out of range: the first or last restaurant

// The restaurant's building on the map. If `isOpen` is false, it looks locked.
std::string LandmarkPicture(const Restaurant& restaurant, bool isOpen = true);

bool IsPlayerOnMap();      // the open scene is the map of a world; the resort doesn't count
bool IsPlayerInKitchen();  // the open scene is a restaurant

// The stored "MAX_LEVEL" and the game server count levels through all worlds: 82 is level 12 of world 2.
struct WorldLevel {
    int world, level;
};
WorldLevel ToWorldLevel(int globalLevel);
int LevelsBefore(int world);  // number of levels in all earlier worlds
