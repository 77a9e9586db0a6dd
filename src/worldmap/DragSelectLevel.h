// The button of a level on the map, with its stars and the key and card that can still be won there. There is
// no other way into a level: every screen that sends the player to one presses this button.
#pragma once
#include "platform/scene/Component.h"
#include "worldmap/WorldProgress.h"

class Text;

enum class LevelLook { Hidden, Locked, Gate, Current, Won, End };  // End: the gate at the end of the world
LevelLook LookOf(const WorldProgress& progress, int level);

class DragSelectLevel : public Component {
  public:
    int idLevel = 0;
    Vec2 mapPosition;  // final position on the map, even while it is flying in

    void ClickButton();
    // Levels behind the next gate are hidden, unless `evenBehindGate` is set.
    void Show(const WorldProgress& progress, bool evenBehindGate = false);
    bool IsOpen() const { return look == LevelLook::Won || look == LevelLook::Current; }
    void Reveal(Vec2 from, float delay);  // flies in from a gate that was just opened

    void Fields(FieldList& f) override;

  private:
    LevelLook look = LevelLook::Hidden;
    Ref<Node> halo, imageButton, star, markKey, markCard;
    Ref<Text> txtLevel;
};
