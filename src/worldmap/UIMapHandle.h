// Opens screens over a map or the resort, and takes the player from one of these places to another.
#pragma once
#include "state/SharedTypes.h"
#include "state/Singleton.h"

class UIMapHandle : public MonoSingleton<UIMapHandle> {
  public:
    void OnShowShop(TAB_IAP tab = TAB_IAP::GEM);
    void OnShowFindKey();                         // for a gate that needs more keys than the player has
    void OnShowPopupUnlock();                     // for a gate that the player can open
    void OnInitUIRestaurantInfo(int restaurant);  // says what is needed to open a locked restaurant
    void OnClickUpgrade(int restaurant);          // opens its upgrades; if locked, OnInitUIRestaurantInfo
    void OnShowUpgrade();         // opens the upgrades of GameSetting.IDRestaurant, without any checks
    void ShowPopupFriends();      // opens the friends screen, or the login that leads to it
    void LoadInbox();             // loads messages from friends
    void OnInitUINoInternet();    // the same as AppHooks.ShowNoInternet()
    static bool IsResortOpen();   // from a certain level of world 1 on, or once the player has been there
    void OnShowPopupWorldMap();   // opens the reward for all keys if it is due, else the list of worlds
    void OnShowUnlockWorld();     // enters the next world; if that isn't possible, OnShowPopupWorldMap
    void LoadingMap(int world);   // downloads missing content first
    void LoadingResortMap();      // from a map to the resort, or back to the map
    void ShowPopupDeletePrefs();  // for testers: takes back a win or deletes a stored value
    void ShowPopupUnlock();       // for testers: jumps to a level; for a gate, see OnShowPopupUnlock

    void Fields(FieldList& f) override;
    void OnStart() override;
};
