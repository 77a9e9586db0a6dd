// The button of a level on the map, with the player's stars and the key and card that can still be won there. Keys
// open gates, and cards pay for jobs in the resort. Despite the class name, nothing is dragged. A tap opens the
// level screen; if the button shows a gate, a tap leads through the gate or to the missing keys. Other screens that
// lead to a level press this button, too, so that only its code has to check whether the player can play there.
#pragma once
#include "platform/motion/Tween.h"
#include "platform/scene/Component.h"
#include "worldmap/WorldProgress.h"

class Text;

// Locked: not reached yet. Gate: the next gate, which is shown in place of the first level behind it.
enum class LevelLook { Hidden, Locked, Gate, Current, Won, End };  // End: the gate at the end of the world
LevelLook LookOf(const WorldProgress& progress, int level);

class DragSelectLevel : public Component {
  public:
    int idLevel = 0;   // level number; for the gate at the end of the world, the last level's number plus 1
    Vec2 mapPosition;  // the final position on the map, even while the button is flying in

    void ClickButton();
    // `lookIfHidden` is for levels that the map hides, such as those behind the next gate. The screen "places" shows
    // them as locked.
    void Show(const WorldProgress& progress, LevelLook lookIfHidden = LevelLook::Hidden);
    bool IsOpen() const { return look == LevelLook::Won || look == LevelLook::Current; }
    Tween Reveal(Vec2 from, float delay);  // flies in from the position of the gate that was just opened

    void Fields(FieldList& f) override;

  private:
    LevelLook look = LevelLook::Hidden;
    Ref<Node> halo, imageButton, star, markKey, markCard;
    Ref<Text> txtLevel;
};
