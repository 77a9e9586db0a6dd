// One level on the map: its button, stars, and what is still to be won there. A tap is the only way into a level; every
// screen that sends the player to one presses this button.
#pragma once
#include "platform/scene/Component.h"
#include "worldmap/WorldProgress.h"

class Text;

enum class LevelLook { Hidden, Closed, Lock, Newest, Won, End };
LevelLook LookOf(const WorldProgress& now, int level);

class DragSelectLevel : public Component {
  public:
    int idLevel = 0;
    Vec2 place;  // on the map, wherever it is flying now

    void ClickButton();
    void Show(const WorldProgress& now, bool beyondLock = false);  // the map hides what lies behind the lock
    bool IsOpen() const { return look == LevelLook::Won || look == LevelLook::Newest; }
    void Reveal(Vec2 from, float after);  // the lock there was opened: it comes flying in

    void Fields(FieldList& f) override;

  private:
    LevelLook look = LevelLook::Hidden;
    Ref<Node> halo, imageButton, star, markKey, markCard;
    Ref<Text> txtLevel;
};
