// The way of levels through a world: scrolls, shows what is open and walks the player's marker on. Whenever the player
// comes back, what the last win brought flies to the top bar, then the screens that are due open one after the other, and in
// the end the next level does. All of it waits while the player looks at something else; then no level opens by itself.
#pragma once
#include <vector>

#include "popups/TapCover.h"
#include "state/Singleton.h"
#include "worldmap/DueScreens.h"
#include "worldmap/WorldProgress.h"

class DragSelectLevel;
class MapLand;
class ScrollView;
class UIPopup;

class ManageLevel : public MonoSingleton<ManageLevel> {
  public:
    void ReUpdateUI();  // begins that, also when something new is due while the map is open
    void Redraw();

    DragSelectLevel* Level(int level) const;                      // none beyond the end
    void GoOwnWay() { mayLeadOn = dueScreens.mayOffer = false; }  // he tapped something here
    void OpenLevelScreen(int level);               // as if it was tapped, and brings it to the middle
    static void GoOnAt(int level, UIPopup& from);  // closes that screen first; 0: does no more
    void Scrollmap1(int level, float seconds = 0);
    void ShowRestaurant(int restaurant, float seconds = 0.5f);
    void ShowPlace(std::string_view name, float seconds);  // something else in the landscape
    bool IsMoreToCome() const;              // another screen opens by itself when this one has gone
    void OnScrollToTarget();                // opens or shows where the player can go on
    void EffectUnlock(int restaurant = 0);  // a lock was opened, and this restaurant behind it

    DueScreens dueScreens;

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;
    void OnUpdate() override;

  private:
    Task ComeBack();
    Task ShowPrize(bool isKey);
    Task FeedPiggyBank();
    const DueScreen* NextDueScreen();
    void OpenDueScreen(const DueScreen& due);
    int LevelToLeadTo() const;  // when nothing is due any more; 0: none
    void WalkAvatar(const WorldProgress& now);
    void Show(const Node& place, float leftmost, float seconds);

    int world = 1;
    Ref<MapLand> land;
    std::vector<Ref<DragSelectLevel>> Drag_Level;
    Ref<ScrollView> grid;
    Ref<Node> path, avatar, lockCounter;
    Ref<TapCover> imgOvelay;
    TaskHandle comingBack;
    bool mayLeadOn = true;  // into the next level, once
    int avatarAt = 0;       // level
};
