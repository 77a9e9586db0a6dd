// The way of levels through a world: scrolls, shows what is open and walks the player's marker on. Whenever the player
// comes back, what the last win brought flies to the top bar, then at most one screen opens by itself, and if none is due
// the next level does. Every screen that closes may begin that again with ReUpdateUI; the map is covered only meanwhile.
#pragma once
#include <vector>

#include "state/Singleton.h"
#include "worldmap/WorldProgress.h"

class DragSelectLevel;
class MapLand;
class ScrollView;

class ManageLevel : public MonoSingleton<ManageLevel> {
  public:
    void ReUpdateUI();
    void Redraw();

    DragSelectLevel* Level(int level) const;  // none beyond the end
    void OpenLevelScreen(int level);          // as if it was tapped, and brings it to the middle
    void Scrollmap1(int level, float seconds = 0);
    void OnScrollToTarget();                // opens or shows where the player can go on
    void EffectUnlock(int restaurant = 0);  // a lock was opened, and this restaurant behind it

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;
    void OnUpdate() override;

  private:
    class Cover;
    Task ComeBack();
    Task ShowPrize(bool isKey);
    bool OpenDueScreen();
    void WalkAvatar(const WorldProgress& now);

    int world = 1;
    Ref<MapLand> land;
    std::vector<Ref<DragSelectLevel>> Drag_Level;
    Ref<ScrollView> grid;
    Ref<Node> path, avatar, imgOvelay, lockCounter;
    TaskHandle comingBack;
    int covers = 0;
    int avatarAt = 0;  // level
};
