// Translates the kinds of gifts in the table MissionBig.
#pragma once
#include <string>

#include "app/OwedPrizes.h"
#include "state/Missions.h"

Prize PrizeOf(const Rung& rung);  // unknown kinds give nothing

std::string PictureOf(const Rung::Gift& gift);  // "" for unknown kinds
std::string AmountOf(const Rung::Gift& gift);   // "200", "x2", "60 min"
