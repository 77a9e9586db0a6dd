// What a win changes for good: progress, achievements, the piggy bank, and the counters that pace ads, ratings and
// offers. Also its rewards.
#pragma once
#include "app/PendingRewards.h"

void RecordWin();

Reward CoinsOfWin(int coins, const std::string& detail = "");

// The coins and gems of a win. They are stored as soon as the win is certain, while the guests still cheer, and
// paid out on the win screen.
class WinRewards {
  public:
    int coins = 0;

    void Record();  // can be called again: adds what has come in since
    void Grant() { pending.Grant(); }

  private:
    bool isRecorded = false;
    PendingRewards pending;
};

// What opens when the player leaves the win screen. The call also restarts the counter of what was due. Known:
// something was due, but the player has already rated or bought it.
enum class AfterWin { Map, Rating, StarterPack, SpecialOffer, AlreadyDone };
AfterWin TakeNextAfterWin(bool online);
