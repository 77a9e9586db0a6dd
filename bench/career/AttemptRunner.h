// Plays a level once, from the opening of the kitchen through any tutorial to the result screen.
#pragma once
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

    void Play(const Restaurant& kitchen, AttemptResult& attempt) const;  // fills in the result

  private:
    void ServeGuests(BoosterStrategy& boosters) const;
    bool PlayToResult(BoosterStrategy& boosters) const;  // returns whether the level was won
};
