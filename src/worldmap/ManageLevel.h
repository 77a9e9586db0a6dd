// The path of levels through a world: scrolls the map, shows the state of each level and moves the player's
// marker. When the player returns to the map, the rewards of the last win fly to the top bar, the due screens
// open one after the other, and finally the next level opens. This sequence pauses while the player does
// something else; after that, no level opens automatically.
#pragma once
#include <vector>

#include "popups/TapBlocker.h"
#include "state/Singleton.h"
#include "worldmap/DueScreens.h"
#include "worldmap/WorldProgress.h"

class DragSelectLevel;
class MapLand;
class ScrollView;
class UIPopup;

class ManageLevel : public MonoSingleton<ManageLevel> {
  public:
    void ReUpdateUI();  // starts this sequence; call it again when something new is due
    void Redraw();

    DragSelectLevel* Level(int level) const;  // null beyond the end
    // The player has started something on the map, so neither a level nor an offer opens automatically any
    // more.
    void StopAutoOpening() { mayOpenLevel = dueScreens.mayOffer = false; }
    void OpenLevelScreen(int level);                           // scrolls to the level and presses its button
    static void CloseAndOpenLevel(int level, UIPopup& popup);  // level 0: only closes the popup
    void Scrollmap1(int level, float seconds = 0);
    void ScrollToRestaurant(int restaurant, float seconds = 0.5f);
    void ScrollToNode(std::string_view name, float seconds);
    bool HasMoreScreensDue() const;         // when the open screen has closed, the next one follows
    void OnScrollToTarget();                // opens or shows the level to play next
    void EffectUnlock(int restaurant = 0);  // animates a gate that was just opened, and the restaurant behind it

    DueScreens dueScreens;

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;
    void OnUpdate() override;

  private:
    Task RunReturnSequence();
    Task ShowReward(bool isKey);
    Task FeedPiggyBank();
    const DueScreen* NextDueScreen();
    void OpenDueScreen(const DueScreen& due);
    int LevelToAutoOpen() const;  // when no screens are due any more; 0: none
    void WalkAvatar(const WorldProgress& progress);
    void ScrollTo(const Node& target, float leftMargin, float seconds);

    int world = 1;
    Ref<MapLand> land;
    std::vector<Ref<DragSelectLevel>> Drag_Level;
    Ref<ScrollView> grid;
    Ref<Node> path, avatar, gateCounter;
    Ref<TapBlocker> imgOvelay;
    TaskHandle returnSequence;
    bool mayOpenLevel = true;  // one level may open automatically
    int avatarLevel = 0;       // the level where the marker stands
};
