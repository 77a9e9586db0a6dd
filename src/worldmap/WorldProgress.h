// The player's progress in one world, and the rules that follow from it: what the next gate needs, where the
// next key is, which level's screen opens automatically. Holds plain data, so that every rule can be tested
// without a map.
#pragma once
#include <set>
#include <vector>

inline constexpr int LevelsBetweenGates = 10;

struct WorldProgress {
    int world = 1;
    int levelCount = 70;
    int currentLevel = 1;    // the next one to play; the last level stays current after it is won
    int nextGate = 11;       // number of the first level behind it; levelCount + 1 at the end of the world
    int keyCount = 0;        // a gate needs one key for each level before it
    std::vector<int> stars;  // index 0 is level 1
    std::set<int> levelsWithWonKey;
    std::set<int> openRestaurants;  // in all worlds

    static WorldProgress Of(int world);  // reads the stored progress

    bool HasKeysForGate() const { return keyCount >= nextGate - 1; }
    bool HasAllKeys() const { return keyCount >= levelCount; }
    int Stars(int level) const;
    int WonStars() const;
    bool HasAllStars() const { return WonStars() == 3 * levelCount; }

    // Restaurant 1 is always open. The first restaurant of a later world opens on the first visit, without keys. All
    // others open with the gate before them.
    int RestaurantToOpen() const;          // 0: none can be opened now
    bool MustOpenFirstRestaurant() const;  // the player has just entered this world and can't play there yet
    int RestaurantToUpgrade() const;       // the last open one; 0: none is open yet

    // The level to which the map and its screens lead the player next; 0: none. `lastPlayed` is the level from which
    // the player returns to the map, or 0.
    int LevelOfNextKey() const;                    // from the popup about missing keys
    int LevelWithMoreToWin(int shownLevel) const;  // from the screen of a level where nothing is left to win
    int LevelToUnlockRestaurant() const;           // from a locked restaurant
    int QuickPlayLevel() const;                    // from the large play button of the map
    int LevelToOpen(int lastPlayed) const;         // its screen opens automatically when the player returns
    int LevelToScrollTo(int lastPlayed) const;     // is scrolled into view when the player returns

  private:
    bool IsStuck() const;                    // at the next gate or the last level, but keys are missing
    int LevelOfMissingKey() const;           // a level whose key the player doesn't have; 0: none
    int LevelWithStarsLeft(int from) const;  // the search begins at `from`; 0: none
};
