// Opens a lock that has all its keys: unlocks the next ten levels, or moves on to the restaurant behind it.
#pragma once
#include "worldmap/screens/KeysPopup.h"

class UnlockLevel : public KeysPopup {
  public:
    void ClickUnlock();
    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;
};
