// The player's progress in one world and what follows from it: what a lock needs, where the next key is,
// which level opens by itself. Plain numbers, so that every rule can be tested without a map.
#pragma once
#include <set>
#include <vector>

struct WorldProgress {
    int world = 1;
    int levels = 70;          // in this world
    int currentLevel = 1;     // the next one to play
    int nextGate = 11;        // the level with the next lock; one beyond the last when all are open
    int keys = 0;             // a lock needs one for each level before it
    std::vector<int> stars;   // index 0 is level 1
    std::set<int> keysTaken;  // levels whose key was collected
    std::set<int> openRestaurants;

    static WorldProgress Of(int world);  // reads the stored progress

    bool HasKeysForGate() const { return keys >= nextGate - 1; }
    bool HasAllKeys() const { return keys >= levels; }
    int Stars(int level) const;
    int AllStars() const;
    bool HasAllStars() const { return AllStars() == 3 * levels; }

    // The first restaurant of a later world opens on the first visit, without keys. Any other opens with the
    // lock before it.
    int RestaurantToOpen() const;  // 0: the lock only opens levels
    bool WaitsForFirstRestaurant() const;
    int RestaurantToUpgrade() const;  // the newest open one; 0: none yet

    // Where the map and its screens lead the player next; 0: nowhere.
    int LevelOfNextKey() const;             // for the popups about locks
    int LevelToImprove(int shown) const;    // for the level screen when nothing is left to win there
    int LevelForRestaurant() const;         // for a closed restaurant; 0: the map only shows where to go on
    int LevelOfQuickPlay() const;           // for the large play button of the map
    int LevelToOpen(int playedLast) const;  // opens by itself when the player returns
    int LevelToShow(int playedLast) const;  // scrolled into view when the player returns

  private:
    bool IsStuck() const;
    int MissingKey() const;
    int WithStarsLeft(int from) const;
};
