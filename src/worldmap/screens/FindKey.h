// Opens when the player taps a lock, or the gate at the end of a world, without having all its keys. Leads to
// the next level that has one.
#pragma once
#include "worldmap/screens/KeysPopup.h"

class FindKey : public KeysPopup {
  public:
    void ClickFindKey();
    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;
};
