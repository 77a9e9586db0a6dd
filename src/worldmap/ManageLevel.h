// The path of levels through a world: scrolls the map, shows the state of each level and moves the player's
// avatar. When the player comes to the map, the return sequence runs: the rewards of the last win fly to their
// counters, the due screens (see DueScreens.h) open one after the other, and finally the start screen of the next
// level can open. If the player does something else in the meantime, the sequence waits and then opens no level.
#pragma once
#include <string_view>
#include <vector>

#include "platform/motion/Tween.h"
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
    void ReUpdateUI();  // starts the return sequence, or starts it again because another screen is due
    void ShowProgress();

    Ref<DragSelectLevel> LevelButton(int level) const;  // null if there is none
    // Call this when the player has started something on the map: no level and no offer opens automatically
    // any more.
    void StopAutoOpening() { mayOpenLevel = dueScreens.mayOffer = false; }
    // Call this when the player chooses a level. If it returns true, a screen is about to open, and the level must wait.
    // Otherwise, a player who taps Play as soon as it works would never see the daily gift or the tutorials on the map.
    // Offers don't hold back a level.
    bool PostponeLevel();
    void OpenLevelScreen(int level);                           // scrolls to the level and presses its button
    static void CloseAndOpenLevel(int level, UIPopup& popup);  // level 0: only closes the popup
    void Scrollmap1(int level, float seconds = 0);             // scrolls to the level
    void ScrollToRestaurant(int restaurant, float seconds = 0.5f);
    void ScrollToNode(std::string_view name, float seconds);
    bool HasMoreScreensDue() const;  // whether another screen is about to open automatically
    // Animates what has just opened: the next levels, and perhaps a restaurant (0: none).
    void EffectUnlock(int restaurant = 0);

    DueScreens dueScreens;

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;
    void OnUpdate() override;

  private:
    enum class WonItem { Key, Card };
    Task RunReturnSequence();
    Task ShowReward(WonItem item);
    Task FeedPiggyBank();
    const DueScreen* NextDueScreen();  // also drops an offer or banner that can't be shown now
    void OpenDueScreen(const DueScreen& due);
    int LevelToAutoOpen() const;  // the level whose screen opens after the last due screen; 0: none
    void WalkAvatar(const WorldProgress& progress);
    void ScrollTo(const Node& target, float leftMargin, float seconds);
    float MarginToShow(int level, const Node& target) const;

    int world = 1;
    Ref<MapLand> land;
    std::vector<Ref<DragSelectLevel>> Drag_Level;  // the buttons of the levels; index 0 is level 1
    Ref<ScrollView> grid;                          // scrolls the whole map
    Ref<Node> path, gateCounter;                   // the counter shows the keys for the next gate
    Ref<Node> avatar, avatarPin;                   // the avatar walks; on the way, its pin hops
    Ref<TapBlocker> imgOvelay;                     // blocks taps while rewards fly
    TaskHandle returnSequence;
    Tween lastLevelFlight;     // when a gate or restaurant opens, its levels fly to their places one by one
    bool mayOpenLevel = true;  // one level may open automatically
    int avatarLevel = 0;       // the level where the avatar stands
};
