// Opens screens over the kitchen, and leaves the level.
#pragma once

#include "state/SharedTypes.h"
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

    void OnShowShop(TAB_IAP tab = TAB_IAP::GEM);
    void OnShowUpgrade();  // opens the upgrades of the current restaurant
    // Shows the outfits if the player has few gems and lacks an outfit, otherwise the shop's boosters.
    static UIPopup* OnShowFashion();

    void CheckBackMap();          // leaves for the map of the current world
    void Loading(int nextScene);  // opens a scene, such as GameConstan.id_map, by way of the loading screen

    // Shows the message about another device's saved game if the introduction, a tutorial or a pause has delayed it.
    void ShowDelayedWarning();

    void OnEnable() override;
    void OnStart() override;

  private:
    // Despite the name: called when the game server offers the saved game of another device. Calls ShowUIWarningSyn,
    // unless the introduction, a tutorial, a popup or the end of the level would be interrupted.
    void HasAnotherDeviceLogined();
    // Pauses the level and tells the player about the offered saved game. Returns false if there is none.
    bool ShowUIWarningSyn();
};
