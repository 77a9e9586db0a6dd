// The win screen: stars land, and the rewards are counted up and paid. Each reward is paid exactly once,
// whatever the player taps.
#pragma once
#include "level/WinRecord.h"
#include "popups/UIPopup.h"

class GameWin : public UIPopup {
  public:
    void btnGameWin();
    void WatchVideo();  // doubles the coins
    void OnShowUpgrade();
    void Explain(int line);
    void ResetFB();  // refreshes the best chefs after a possible login

    void Fields(FieldList& f) override;
    void OnUncovered() override;

  protected:
    void OnShow() override;
    void OnClose() override;

  private:
    void BringFriends();
    void ArrangeTiles();
    void ArrangeBonusLines(const std::vector<Node*>& tiles);
    void ArrangeButtons();
    void ShowLuckyBox();
    void LandStar(int number);
    void Count(const char* label, const char* prefix, int first, int last);
    Task LandStars();
    Task CountUp();
    static PendingRewards AddDouble(int coins);
    Task DoubleCoins();
    void GoOn();
    static void BackMap();

    static constexpr float CountTakes = 0.2f;  // seconds
    bool isReward = false;                     // the coins were doubled
    bool sawUpgrades = false;
    WinRewards won;
    PendingRewards owedDouble;
};
