// The hub of a map: opens the screens that need a check first, other maps and the resort.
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
    void ShowPopupFriends();              // the friends screen, or the login that leads to it
    void LoadInbox();                     // the messages from friends
    void OnShowUpgrade();                 // of the current restaurant
    void OnInitUINoInternet();
    static bool IsResortOpen();  // from a certain first-world level on, and always after the first visit
    void OnShowPopupWorldMap();  // the reward for all keys of this world if it is due, else the choice of worlds
    void OnShowUnlockWorld();     // enters the next world if it is open and installed, else as above
    void LoadingMap(int world);   // downloads missing content first
    void LoadingResortMap();      // from a map to the resort, and back to the map the player came from
    void ShowPopupDeletePrefs();  // for testers, like the next one
    void ShowPopupUnlock();

    void Fields(FieldList& f) override;
    void OnStart() override;
};
