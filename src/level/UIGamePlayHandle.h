// The hub of a level: opens every screen that can appear over the kitchen.
#pragma once
#include <string>

#include "state/Kinds.h"
#include "state/Singleton.h"

class UIPopup;

class UIGamePlayHandle : public MonoSingleton<UIGamePlayHandle> {
  public:
    void ShowPause();
    void ShowGamewin();
    void ShowGamelose();
    void ShowNeedTime();
    void ShowNeedCus();
    void ShowChance();

    // Shops and offers. They open above the screen that called them, which stays open and checks the player's gems
    // again once they have closed.
    void OnShowShop(TAB_IAP tab = TAB_IAP::GEM);
    void OnShowUpgrade();  // of the current restaurant
    // For a player who has just seen the upgrades: outfits if he has few gems and some are missing, else boosters.
    static UIPopup* OnShowFashion();

    void CheckBackMap();          // the map of the current world
    void Loading(int nextScene);  // leaves the level

    void TutorialIsOver();  // shows what the tutorial held back

    void OnEnable() override;
    void OnStart() override;

  private:
    void HasAnotherDeviceLogined();
    bool ShowUIWarningSyn();  // false if the player has nothing to choose
};
