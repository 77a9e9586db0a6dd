// The chef's wardrobe. It closes by itself shortly after the player has chosen another outfit for her.
#pragma once
#include "popups/UIPopup.h"

class UIDecorateHandle : public UIPopup {
  public:
    void OnOutfitChosen();
};
