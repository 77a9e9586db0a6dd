// The player's progress in the three worlds. Only this file knows the keys under which it is stored; the values are
// read from the store each time. Levels are numbered within their world; a rank is a level's number of stars.
#pragma once

class Json;

namespace LevelProgress {
int CurrentLevel(int world, int defaultLevel = 1);  // the next one to play
void SetCurrentLevel(int world, int level);
void UnlockLevelsUpTo(int world, int level);  // and all before it; a player who is further on keeps his levels
bool WasEntered(int world);

int Rank(int world, int level);     // from 0 (never won) to 3
bool HasKey(int world, int level);  // the player has its key
bool HasCard(int world, int level);
int Keys(int world);
void SetKeys(int world, int keys);
int Cards();  // of all worlds together
void SetCards(int cards);

int NextGate(int world);  // the level with the next lock; one beyond the last level when all are open
void SetNextGate(int world, int level);
bool IsRestaurantOpen(int restaurant);
void OpenRestaurant(int restaurant);

bool IsWorldUnlocked(int world);
bool IsWorldUnlockedIn(const Json& save, int world);  // in a saved game of another device
void UnlockWorld(int world);
bool IsWorldRewarded(int world);  // the reward for all its keys has been given
void MarkWorldRewarded(int world);

// Gives the player the level's key or card. Each is given once; false if he has it already.
bool AwardKey(int world, int level);
bool AwardCard(int world, int level);

// Stores a win of the current level in one write: its star, the key or card that comes with it, and the next level.
void RecordWin();
void UndoWin(int world, int level, int rank);  // for testers: the next win brings this star and the key again
}  // namespace LevelProgress
