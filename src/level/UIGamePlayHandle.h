// The hub of a level: opens every screen that can stand over the kitchen.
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

    // Shops and offers. Their screens stand over the one that called them, which waits below and looks at the player's
    // gems again when they have gone.
    void OnShowShop(TAB_IAP tab = TAB_IAP::GEM);
    void OnShowUpgrade();             // of the current restaurant
    static UIPopup* OnShowFashion();  // for who has just looked at upgrades: outfits if he saves his gems, else helpers

    void CheckBackMap();          // the map of the current world
    void Loading(int nextScene);  // leaves the level

    void LessonIsOver();  // what it held back shows now

    void OnEnable() override;
    void OnStart() override;

  private:
    void HasAnotherDeviceLogined();
    bool ShowUIWarningSyn();  // false: he has nothing to choose
};
