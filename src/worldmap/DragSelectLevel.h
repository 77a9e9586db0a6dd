// One level on the map: its button, its stars, and the key and card still to be won there. This button is the
// only way into a level; every screen that sends the player to one presses it.
#pragma once
#include "platform/scene/Component.h"
#include "worldmap/WorldProgress.h"

class Text;

enum class LevelLook { Hidden, Locked, Gate, Current, Won, End };
LevelLook LookOf(const WorldProgress& progress, int level);

class DragSelectLevel : public Component {
  public:
    int idLevel = 0;
    Vec2 mapPosition;  // final position on the map, even while it is flying in

    void ClickButton();
    void Show(const WorldProgress& progress, bool beyondLock = false);  // `beyondLock`: levels behind it, too
    bool IsOpen() const { return look == LevelLook::Won || look == LevelLook::Current; }
    void Reveal(Vec2 from, float delay);  // flies in from a lock that was just opened

    void Fields(FieldList& f) override;

  private:
    LevelLook look = LevelLook::Hidden;
    Ref<Node> halo, imageButton, star, markKey, markCard;
    Ref<Text> txtLevel;
};
