// Opens the screens that appear over the kitchen, and leaves the level.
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

    // Shops and offers. They open above the screen that called them. It stays open and checks the player's gems
    // again when they have closed.
    void OnShowShop(TAB_IAP tab = TAB_IAP::GEM);
    void OnShowUpgrade();  // of the current restaurant
    // Shows the outfits if the player has few gems and lacks an outfit, otherwise the shop's boosters.
    static UIPopup* OnShowFashion();

    void CheckBackMap();  // leaves for the map of the current world
    void Loading(int nextScene);

    void OnTutorialOver();  // shows the warning that the tutorial has delayed

    void OnEnable() override;
    void OnStart() override;

  private:
    void HasAnotherDeviceLogined();
    bool ShowUIWarningSyn();  // false if there is no other saved game to choose
};
