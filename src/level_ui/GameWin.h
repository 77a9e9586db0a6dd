// The screen after a won level: stars land, and the rewards count up and are granted. Each reward is granted
// exactly once, whatever the player taps.
#pragma once
#include <vector>

#include "level/WinRecord.h"
#include "popups/UIPopup.h"

class GameWin : public UIPopup {
  public:
    void btnGameWin();  // leaves the screen; called by the button "Continue"
    void WatchVideo();  // an ad that doubles the coins
    void OnShowUpgrade();
    void Explain(int reward);  // opens a tooltip: 0 coins, 1 gems, 2 combos, 3 decorations
    void ResetFB();            // updates the leaderboard if the player has just logged in

    void Fields(FieldList& f) override;
    void OnUncovered() override;

  protected:
    void OnShow() override;
    void OnClose() override;

  private:
    void AnimateFiguresIn();  // the chef and two guests
    void ArrangeTiles();      // one for each kind of reward
    void ArrangeBonusLines(const std::vector<Node*>& tiles);
    void ArrangeButtons();
    void ShowLuckyBox();  // offers to double the coins, if that is possible
    void LandStar(int number);
    void AnimateNumber(const char* label, const char* prefix, int first, int last);
    Task LandStars();
    Task CountUpRewards();
    static PendingRewards RecordExtraCoins(int coins);  // stores the coins from the ad as a pending reward
    Task DoubleCoins();
    void LeaveScreen();
    static void BackMap();

    static constexpr float CountSeconds = 0.2f;  // for each number that counts up
    bool isReward = false;                       // the coins were doubled
    bool sawUpgrades = false;                    // the player opened the upgrades from this screen
    WinRewards rewards;
    PendingRewards pendingExtraCoins;
};
