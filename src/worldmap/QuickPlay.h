// The large play button of the map. Shows the next level to play, its next star, and the key or card that comes
// with that star.
#pragma once
#include "platform/scene/Component.h"
#include "worldmap/WorldProgress.h"

class Text;

class QuickPlay : public Component {
  public:
    void Show(const WorldProgress& progress);  // hides the button if there is no level to play
    void ClickFindKey();  // despite its name, opens the level on the button, with or without a key

    void Fields(FieldList& f) override;

  private:
    int level = 0;  // the level on the button; 0: none
    Ref<Text> txtLevel;
    Ref<Node> icKey, icCard;  // in the same position, so only one is shown
};
