// One attempt at a level: from the open kitchen, through its lesson if it has one, to the screen that tells how it ended.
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

    void At(const Restaurant& kitchen, Tried& level) const;  // notes in it how it went

  private:
    void PlayOn(Helpers& helpers) const;
    bool EndsWithWin(Helpers& helpers) const;
};
