// Plays a level once, from opening the restaurant through any tutorial to the result screen.
#pragma once
#include <random>

#include "CareerLog.h"
#include "Player.h"
#include "support/Playthrough.h"

class BoosterStrategy;
struct Restaurant;

struct AttemptRunner {
    Playthrough& play;
    const Player& player;
    std::mt19937& random;
    CareerLog& log;

    // Plays the level and star given in `attempt`, then fills in its result.
    void Play(const Restaurant& restaurant, AttemptResult& attempt) const;

  private:
    void ServeGuests(BoosterStrategy& boosters) const;   // until the goal is reached or missed
    bool PlayToResult(BoosterStrategy& boosters) const;  // returns whether the level was won
};
