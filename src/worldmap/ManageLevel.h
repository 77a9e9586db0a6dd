// The path of levels through a world: scrolls the map, shows which levels are open and moves the player's
// marker. When the player returns, the rewards of the last win fly to the top bar, the due screens open one
// after the other, and finally the next level opens. All of it waits while the player looks at something
// else; after that, no level opens by itself.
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
    void ReUpdateUI();  // starts that sequence, also when something new is due while the map is open
    void Redraw();

    DragSelectLevel* Level(int level) const;  // null beyond the end
    void StopAutoOpening() {
        mayOpenLevel = dueScreens.mayOffer = false;
    }                                 // the player started something on the map
    void OpenLevelScreen(int level);  // as if the level was tapped; also scrolls to it
    static void CloseAndOpenLevel(int level, UIPopup& from);  // closes `from`, then opens the level; 0: only closes
    void Scrollmap1(int level, float seconds = 0);
    void ShowRestaurant(int restaurant, float seconds = 0.5f);
    void ShowPlace(std::string_view name, float seconds);  // scrolls to anything else in the landscape
    bool HasMoreScreensDue() const;  // another screen will open by itself when the current one has closed
    void OnScrollToTarget();         // opens or shows the level to play next
    void EffectUnlock(int restaurant = 0);  // shows that a lock was opened, and the restaurant behind it, if any

    DueScreens dueScreens;

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;
    void OnUpdate() override;

  private:
    Task ComeBack();
    Task ShowReward(bool isKey);
    Task FeedPiggyBank();
    const DueScreen* NextDueScreen();
    void OpenDueScreen(const DueScreen& due);
    int LevelToAutoOpen() const;  // to open once nothing is due any more; 0: none
    void WalkAvatar(const WorldProgress& progress);
    void Show(const Node& place, float leftMargin, float seconds);

    int world = 1;
    Ref<MapLand> land;
    std::vector<Ref<DragSelectLevel>> Drag_Level;
    Ref<ScrollView> grid;
    Ref<Node> path, avatar, gateCounter;
    Ref<TapCover> imgOvelay;
    TaskHandle comingBack;
    bool mayOpenLevel = true;  // the next level may open by itself, once
    int avatarLevel = 0;       // the level it stands at
};
