// Translates the kinds of gifts in the table MissionBig.
#pragma once
#include <string>

#include "app/OwedPrizes.h"
#include "state/Missions.h"

Prize PrizeOf(const Milestone& milestone);  // unknown kinds give nothing

std::string PictureOf(const Milestone::Gift& gift);  // "" for unknown kinds
std::string AmountOf(const Milestone::Gift& gift);   // "200", "x2", "60 min"
