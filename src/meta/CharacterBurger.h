// A card in the wardrobe. It shows the chef in one of her outfits, with its bonus and its price or the level
// that unlocks it. Despite the name, it has nothing to do with burgers.
#pragma once
#include "platform/scene/Component.h"

class CharacterBurger : public Component {
  public:
    void Refresh();

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;

  private:
    void OnClickBuyButton();
    void OnClickUseButton();
    void OnClickLocked();
    void Cheer();

    int id = 0;  // of the outfit
};
