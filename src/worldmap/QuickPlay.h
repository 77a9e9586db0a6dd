// The large play button of the map: the next level, its star and the key or card it would bring.
#pragma once
#include "platform/scene/Component.h"
#include "worldmap/WorldProgress.h"

class Text;

class QuickPlay : public Component {
  public:
    void Show(const WorldProgress& progress);
    void ClickFindKey();

    void Fields(FieldList& f) override;

  private:
    int level = 0;
    Ref<Text> txtLevel;
    Ref<Node> icKey, icCard;  // in the same place: only one is shown
};
