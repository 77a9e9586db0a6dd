// One player's game from the first level to the last. The player wins ten levels an evening and always plays
// the level that the map's large button opens. After losing several times in a row, they go back to easier levels
// for coins.
#pragma once
#include <random>

#include "AttemptRunner.h"
#include "Errands.h"

class Career {
  public:
    Career(const Player& player, unsigned seed);

    void Play(bool allStars);

  private:
    void PlayWorld(int world);
    void WinAllStars(int world);
    bool TryLevel(int world, int level);  // plays for the next star; returns whether the player won
    void OpenGates(int world);            // opens all restaurants and gates that the player has the keys for
    bool ReplayForCoins(int world, int level);
    void SkipAsWon(int world, int level);
    int AttemptsAt(int world, int level, int star) const;
    void WaitForHeart();
    void EndEvening();  // goes on with the next evening

    Playthrough play;
    std::mt19937 random;
    CareerLog log;
    Errands errands{log};
    AttemptRunner runner;
    int wonToday = 0;
};
