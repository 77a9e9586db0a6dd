// The popup for a gate that the player has all keys for. Its button unlocks the next ten levels or, if a new
// restaurant is behind the gate, leads to the screen that opens the restaurant and the gate together.
#pragma once
#include "worldmap/screens/KeysPopup.h"

class UnlockLevel : public KeysPopup {
  public:
    void ClickUnlock();
    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;
};
