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
    void ShowNeedTime();  // the goal was missed: offers more time
    void ShowNeedCus();   // the goal was missed: offers more guests
    void ShowChance();    // offers to continue although the level's rule was broken

    // Shops and offers. They open above the current screen, which stays open. Its OnUncovered runs
    // when they have closed.
    void OnShowShop(TAB_IAP tab = TAB_IAP::GEM);
    void OnShowUpgrade();  // of the current restaurant
    // Shows the outfits if the player has few gems and lacks an outfit, otherwise the shop's boosters.
    static UIPopup* OnShowFashion();

    void CheckBackMap();          // leaves for the map of the current world
    void Loading(int nextScene);  // opens another scene by way of the loading screen

    void OnTutorialOver();  // shows the question about a newer saved game if the tutorial has delayed it

    void OnEnable() override;
    void OnStart() override;

  private:
    // Despite the name: another device has stored a newer saved game. Asks the player which one to keep.
    void HasAnotherDeviceLogined();
    // Lets the player choose between this device's saved game and a newer one; false if there is no newer one.
    bool ShowUIWarningSyn();
};
