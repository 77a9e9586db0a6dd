// After every few jobs on the island, the player gets a present with up to three gifts. The table MissionBig
// stores the kind of each gift as a number; the functions below know what it stands for.
#pragma once
#include <string>

#include "app/PendingRewards.h"
#include "state/Missions.h"

Reward RewardOf(const Present& present);  // all its gifts together; unknown kinds give nothing

std::string PictureOf(const Present::Gift& gift);   // "" for unknown kinds
std::string AmountText(const Present::Gift& gift);  // "200", "x2", "60 min": for display
