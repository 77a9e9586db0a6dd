// The result of a level that is over.
#pragma once
#include <string>

struct GameSettingState;

// The level's coins. If the goal is dishes or likes, each counts 10 coins, or 20 with double coins; combo coins are
// added, and coins lost to the bin are taken off. Decorations then pay only if the level is won. Never below 0.
int LevelCoins(const GameSettingState& level, bool won);

bool WasClose();             // at most a fifth of the goal is missing
std::string ReasonOfLoss();  // for the statistics
