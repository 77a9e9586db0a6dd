// One player's career from the first donut to the last pizza. The player wins ten levels an evening, always playing the
// one that the map's large button opens. If it proves too hard, they go back to easier ones for coins.
#pragma once
#include "AttemptRunner.h"
#include "Errands.h"

class Career {
  public:
    Career(const Player& player, unsigned seed);

    void Play(bool allStars);

  private:
    void PlayWorld(int world);
    void WinAllStars(int world);
    bool TryLevel(int world, int level);  // returns whether the player won
    void OpenGates(int world);
    bool ReplayForCoins(int world, int level);
    void SkipAsWon(int world, int level);
    int AttemptsAt(int world, int level, int star) const;
    void WaitForHeart();
    void EndEvening();

    Playthrough play;
    std::mt19937 random;
    CareerLog log;
    Errands errands{log};
    AttemptRunner runner;
    int wonToday = 0;
};
