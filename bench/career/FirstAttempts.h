// Plays every level and star of a restaurant `attemptCount` times. Each time counts as a first attempt: the
// player uses no boosters and has the upgrades that players usually have by then. Prints how many attempts are won.
// Goals: 1 coins, 2 dishes, 3 likes. Rules: 0 none, 1 nothing thrown away, 2 nothing burnt, 3 no guest lost.
#pragma once
#include "Player.h"

struct Restaurant;

void PlayFirstAttempts(const Player& player, unsigned attemptCount, const Restaurant& restaurant);
