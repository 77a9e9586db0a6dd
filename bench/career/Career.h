// One player's career from the first donut to the last pizza. The player wins ten levels an evening, follows the map's large
// button and, when a level proves too hard, goes back to easier ones for coins.
#pragma once
#include "Attempt.h"
#include "Errands.h"

class Career {
  public:
    Career(const Player& player, unsigned seed);

    void Play(bool allStars);

  private:
    void PlayWorld(int world);
    void WinAllStars(int world);
    bool Try(int world, int level);  // true: won
    void OpenLocks(int world);
    bool Earn(int world, int level);
    void PassOver(int world, int level);
    int TriesOf(int world, int level, int star) const;
    void WaitForHeart();
    void EndEvening();

    Playthrough play;
    std::mt19937 dice;
    Diary diary;
    Errands errands{diary};
    Attempt attempt;
    int wonToday = 0;
};
