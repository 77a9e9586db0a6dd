// What the table MissionBig means by the kinds of its gifts.
#pragma once
#include <string>

#include "app/OwedPrizes.h"
#include "state/Missions.h"

Prize PrizeOf(const Rung& rung);  // kinds it does not know give nothing

std::string PictureOf(const Rung::Gift& gift);  // "" for those
std::string AmountOf(const Rung::Gift& gift);   // "200", "x2", "60 min"
