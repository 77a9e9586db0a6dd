// One attempt at a level, from the opening of the kitchen through any tutorial to the result screen.
#pragma once
#include "Diary.h"
#include "Player.h"
#include "support/Playthrough.h"

class Helpers;
struct Restaurant;

struct Attempt {
    Playthrough& play;
    const Player& player;
    std::mt19937& dice;
    Diary& diary;

    void At(const Restaurant& kitchen, Tried& level) const;  // plays the level and records the result in it

  private:
    void PlayOn(Helpers& boosters) const;
    bool EndsWithWin(Helpers& boosters) const;
};
