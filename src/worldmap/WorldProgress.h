// How far the player has come in one world, and what follows from it: what a lock needs, where the next key is, which
// level opens by itself. Plain numbers, so that every rule can be tried without a map.
#pragma once
#include <set>
#include <vector>

struct WorldProgress {
    int world = 1;
    int levels = 70;          // of the world
    int newest = 1;           // the next one to play
    int lock = 11;            // the next lock lies on this level; one beyond the last when all are open
    int keys = 0;             // a lock needs one for each level before it
    std::vector<int> stars;   // by level, from 0
    std::set<int> keysTaken;  // levels that gave theirs
    std::set<int> openRestaurants;

    static WorldProgress Of(int world);  // from what is stored

    bool HasKeysForLock() const { return keys >= lock - 1; }
    bool HasAllKeys() const { return keys >= levels; }
    int Stars(int level) const;
    int AllStars() const;
    bool HasAllStars() const { return AllStars() == 3 * levels; }

    // The first restaurant of a later world opens with the first visit, before any key; else the one behind the lock.
    int RestaurantToOpen() const;  // 0: only levels lie behind it
    bool WaitsForFirstRestaurant() const;
    int RestaurantToUpgrade() const;  // the newest open one; 0: none yet

    // Where the buttons that help the player on lead to. 0: nowhere.
    int LevelOfNextKey() const;           // the popups about locks
    int LevelToImprove(int shown) const;  // the level popup, when nothing is left to win there
    int LevelForRestaurant() const;  // a restaurant that is still closed; 0: the map only shows where to go on
    int LevelOfQuickPlay() const;    // the large button of the map
    int LevelToOpen(int playedLast) const;  // by itself, when the player comes back
    int LevelToShow(int playedLast) const;  // in the middle of the map, when the player comes back

  private:
    bool IsStuck() const;
    int MissingKey() const;
    int WithStarsLeft(int from) const;
};
