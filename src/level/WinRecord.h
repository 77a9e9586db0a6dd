// Stores what a win changes: progress, achievements, the piggy bank, the rewards, and how many wins have
// passed since the last offer or request for a rating.
#pragma once
#include <string>

#include "app/PendingRewards.h"

void RecordWin();  // stores everything except the rewards; WinRewards::Record calls it

Reward CoinRewardForWin(int coins, const std::string& detail = "");  // `detail` is for analytics

// The coins and gems of a win. They are stored as soon as the win is certain, while the guests still cheer, and
// granted on the win screen.
class WinRewards {
  public:
    int coins = 0;  // recorded so far

    void Record();  // can be called again: adds the coins earned since
    void Grant() { pending.Grant(); }

  private:
    bool isRecorded = false;
    PendingRewards pending;
};

// What opens after the win screen. AlreadyRatedOrBought: a request for a rating or an offer was due, but the player
// has already rated the game or bought the offer.
enum class AfterWin { Map, Rating, StarterPack, SpecialOffer, AlreadyRatedOrBought };
// The request for a rating and the offers are each due every few wins. If one is due, this function also restarts
// its counter.
AfterWin ChooseScreenAfterWin(bool online);
