// The large button of the map: the level to play next, with its star and what it would bring.
#pragma once
#include "platform/scene/Component.h"
#include "worldmap/WorldProgress.h"

class Text;

class QuickPlay : public Component {
  public:
    void Show(const WorldProgress& now);
    void ClickFindKey();

    void Fields(FieldList& f) override;

  private:
    int level = 0;
    Ref<Text> txtLevel;
    Ref<Node> icKey, icCard;  // they share a place
};
