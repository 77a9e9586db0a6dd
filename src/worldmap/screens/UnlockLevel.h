// Opens a gate once the player has all its keys: unlocks the next ten levels, or leads on to the new
// restaurant there.
#pragma once
#include "worldmap/screens/KeysPopup.h"

class UnlockLevel : public KeysPopup {
  public:
    void ClickUnlock();
    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;
};
