// Every level and star of a restaurant, with what a player owns by then and without helpers: how many first tries are won.
#pragma once
#include "Player.h"

struct Restaurant;

void PlayFirstTries(const Player& player, unsigned seeds, const Restaurant& kitchen);
