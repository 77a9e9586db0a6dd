// What a win changes for good: progress, achievements, the piggy bank, the counts that pace films, ratings and offers; and
// its prizes.
#pragma once
#include "app/OwedPrizes.h"

void RecordWin();

Prize CoinsOfWin(int coins, const std::string& detail = "");

// A win with its coins and gems: stored as soon as it is certain, while the guests still cheer, and paid on the win screen.
class WonPrizes {
  public:
    int coins = 0;

    void Record();  // once more later: adds what has come in since then
    void Pay() { owed.Pay(); }

  private:
    bool isRecorded = false;
    OwedPrizes owed;
};

// What opens when the player goes on from the win screen. Looking also begins the count to the next one anew.
// Known: it was due, but the player has rated or bought already.
enum class AfterWin { Map, Rating, StarterPack, SpecialOffer, Known };
AfterWin TakeNextAfterWin(bool online);
