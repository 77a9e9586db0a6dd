// The player's progress in the three worlds, read from local storage each time. Other code should use these
// functions, not the stored keys. Levels are numbered within their world. A level can be won three times, for a star
// each. Some stars also bring a key or a card: keys open the gates on the map, and cards pay for jobs in the resort.
#pragma once

class Json;

namespace LevelProgress {
// The next level to play, or `defaultLevel` if the player has never entered the world.
int CurrentLevel(int world, int defaultLevel = 1);
void SetCurrentLevel(int world, int level);
void UnlockLevelsUpTo(int world, int level);  // does nothing if the player is further on
bool HasEnteredWorld(int world);
bool IsFromFirstEdition();  // the saved game on this device still has the levels of the game's first edition

int StarsWon(int world, int level);      // 0 (never won) to 3
bool HasLevelKey(int world, int level);  // the player has won the level's key
bool HasLevelCard(int world, int level);
int KeyCount(int world);
void SetKeyCount(int world, int keys);
int CardCount();  // from all worlds
void SetCardCount(int cards);

int NextGate(int world);  // the first level behind the next gate; one after the last level if all gates are open
void SetNextGate(int world, int level);
bool IsRestaurantOpen(int restaurant);
void OpenRestaurant(int restaurant);

bool IsWorldUnlocked(int world);
bool IsWorldUnlockedIn(const Json& save, int world);  // in a saved game
void UnlockWorld(int world);
bool IsWorldRewarded(int world);  // the player got the reward for collecting all its keys
void MarkWorldRewarded(int world);

// Gives the player the level's key or card. Returns false if they have it already.
bool AwardKey(int world, int level);
bool AwardCard(int world, int level);

// Stores a win of GameSetting's level in one write: the star, any key or card, and the next level.
void RecordWin();
// For testers: they can win `star` (1 to 3) and the level's key again, but not its card.
void UndoWin(int world, int level, int star);
}  // namespace LevelProgress
