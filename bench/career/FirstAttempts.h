// Plays every level and star of a restaurant several times, each time as if for the first time: without boosters and
// with the upgrades that players usually have by then. Prints how many attempts are won.
#pragma once
#include "Player.h"

struct Restaurant;

void PlayFirstAttempts(const Player& player, unsigned attemptCount, const Restaurant& kitchen);
