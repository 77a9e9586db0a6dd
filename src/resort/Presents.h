// What the table MissionBig means by the kinds of its gifts.
#pragma once
#include "app/OwedPrizes.h"
#include "state/Missions.h"

Prize PrizeOf(const Rung& rung);  // kinds it does not know give nothing
