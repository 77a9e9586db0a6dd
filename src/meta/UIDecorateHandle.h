// The chef's wardrobe. It closes after she has put on another outfit and shown it off.
#pragma once
#include "popups/UIPopup.h"

class UIDecorateHandle : public UIPopup {
  public:
    void OnOutfitChosen();
};
