// Plays every level and star of a restaurant `attemptCount` times. Each time counts as a first attempt: the player uses no
// boosters and has the upgrades that players usually have by then. Prints how many attempts are won.
#pragma once
#include "Player.h"

struct Restaurant;

void PlayFirstAttempts(const Player& player, unsigned attemptCount, const Restaurant& restaurant);
