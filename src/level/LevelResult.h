// What a level comes to when it is over.
#pragma once
#include <string>

struct GameSettingState;

// The level's coins. Where dishes or likes are asked for, each counts 10, under double coins 20, and what went into the
// bin is taken off. Never below 0: nobody pays for a bad day. Decoration pays only in a level that is won.
int LevelCoins(const GameSettingState& level, bool won);

bool WasClose();             // a fifth of the goal is missing at most
std::string ReasonOfLoss();  // for the statistics
