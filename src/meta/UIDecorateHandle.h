// The chef's wardrobe. Once she wears another outfit and has shown herself in it, it closes.
#pragma once
#include "popups/UIPopup.h"

class UIDecorateHandle : public UIPopup {
  public:
    void HaveChosen();
};
