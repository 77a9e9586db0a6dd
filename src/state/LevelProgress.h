// What the player has reached in the three worlds: open levels, ranks, keys and cards. The stored values are read here
// each time. Levels count within their world; a rank is the level's number of stars.
#pragma once

namespace LevelProgress {
int NewestLevel(int world, int ofNewPlayers = 1);  // the next one to play
int Rank(int world, int level);                    // 0 never won, to 3
bool HasKey(int world, int level);                 // it gave its key already
bool HasCard(int world, int level);
int Keys(int world);
int Cards();  // of all worlds together

// Counts the level's key or card; each only once, whoever finds that it is due.
bool AwardKey(int world, int level);
bool AwardCard(int world, int level);

// All that a win of the running level leaves behind, in one write: its star, what that star awards, the next level.
void RecordWin();
}  // namespace LevelProgress
