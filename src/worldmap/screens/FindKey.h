// The popup for a gate that needs more keys than the player has. Its button leads to the next level where a key can
// be won.
#pragma once
#include "worldmap/screens/KeysPopup.h"

class FindKey : public KeysPopup {
  public:
    void ClickFindKey();
    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;
};
