// What the player has reached in the three worlds. Only this file knows the names under which it is stored; the values are
// read each time. Levels count within their world; a rank is the level's number of stars.
#pragma once

class Json;

namespace LevelProgress {
int NewestLevel(int world, int ofNewPlayers = 1);  // the next one to play
void SetNewestLevel(int world, int level);
void OpenLevel(int world, int level);  // and all before it; who is further on stays there
bool WasEntered(int world);

int Rank(int world, int level);     // 0 never won, to 3
bool HasKey(int world, int level);  // it gave its key already
bool HasCard(int world, int level);
int Keys(int world);
void SetKeys(int world, int keys);
int Cards();  // of all worlds together
void SetCards(int cards);

int Lock(int world);  // the level that the next lock lies on; one beyond the last when all are open
void SetLock(int world, int level);
bool IsRestaurantOpen(int restaurant);
void OpenRestaurant(int restaurant);

bool IsWorldOpen(int world);
bool IsWorldOpenIn(const Json& save, int world);  // of another device
void OpenWorld(int world);
bool IsWorldRewarded(int world);  // all its keys were celebrated
void NoteWorldReward(int world);

// Counts the level's key or card; each only once, whoever finds that it is due.
bool AwardKey(int world, int level);
bool AwardCard(int world, int level);

// All that a win of the running level leaves behind, in one write: its star, what that star awards, the next level.
void RecordWin();
void TakeBack(int world, int level, int rank);  // for testers: the next win brings this star and the key again
}  // namespace LevelProgress
