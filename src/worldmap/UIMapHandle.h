// The hub of a map: opens every screen that can stand over it. A screen the game does not have (yet) opens nothing, and
// whatever waited for it goes on; buttons that would lead nowhere are hidden when the map opens.
#pragma once
#include <functional>
#include <string>

#include "state/Kinds.h"
#include "state/Singleton.h"

class UIPopup;

class UIMapHandle : public MonoSingleton<UIMapHandle> {
  public:
    // By its name in content/templates/popups. `closed` is also called, at once, if there is no such screen.
    UIPopup* Open(std::string_view screen, std::function<void()> closed = {});
    void Show(const std::string& screen) { Open(screen); }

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
