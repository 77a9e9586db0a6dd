// The hub of a map: the ways from it to screens that ask for something first, to other maps and to the resort.
#pragma once
#include "state/Kinds.h"
#include "state/Singleton.h"

class UIMapHandle : public MonoSingleton<UIMapHandle> {
  public:
    void OnShowShop(TAB_IAP tab = TAB_IAP::GEM);
    void OnShowFindKey();
    void OnShowPopupUnlock();
    void OnInitUIRestaurantInfo(int restaurant);
    void OnClickUpgrade(int restaurant);  // its upgrades, or what it takes to open it
    void ShowPopupFriends();              // or the way to them
    void LoadInbox();                     // what friends have written
    void OnShowUpgrade();                 // of the current restaurant
    void OnInitUINoInternet();
    static bool IsResortOpen();  // from a level of the first world on, and for ever after the first journey
    void OnShowPopupWorldMap();  // the reward of a world all of whose keys are found, else the choice of world
    void OnShowUnlockWorld();    // on to the next world if the player has it
    void LoadingMap(int world);   // fetches what it needs first
    void LoadingResortMap();      // from a map to the resort, and back to the map the player came from
    void ShowPopupDeletePrefs();  // for testers, as the next one
    void ShowPopupUnlock();

    void Fields(FieldList& f) override;
    void OnStart() override;
};
