// The presents that the player gets for every few finished jobs: what the kinds of gifts in the
// table MissionBig mean.
#pragma once
#include <string>

#include "app/PendingRewards.h"
#include "state/Missions.h"

Reward RewardOf(const Milestone& milestone);  // unknown kinds give nothing

std::string PictureOf(const Milestone::Gift& gift);  // "" for unknown kinds
std::string AmountOf(const Milestone::Gift& gift);   // "200", "x2", "60 min": for display
