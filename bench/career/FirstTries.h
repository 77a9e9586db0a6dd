// Counts how many first tries are won at every level and star of a restaurant, without boosters and with the usual upgrades.
#pragma once
#include "Player.h"

struct Restaurant;

void PlayFirstTries(const Player& player, unsigned seeds, const Restaurant& kitchen);
