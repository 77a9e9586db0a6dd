// The hub of a level: opens every screen that can stand over the kitchen. A screen the game does not have (yet) opens
// nothing, and what waited for it goes on. Screens and buttons ask HasPopup before they promise one.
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
    void ShowChance(int levelType);  // the rule that broke, a LEVEL_TYPE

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
    void ShowRescue(const char* screen);
    void HasAnotherDeviceLogined();
    bool ShowUIWarningSyn();  // false: he has nothing to choose

    Ref<UIPopup> lost;  // the lose screen, while it is open
};
