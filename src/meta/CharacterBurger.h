// A card of the wardrobe: the chef in one of her outfits, and what it takes to wear it.
#pragma once
#include "platform/scene/Component.h"

class CharacterBurger : public Component {
  public:
    void Show();  // as the player has it now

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
