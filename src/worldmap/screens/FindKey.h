// A lock or the gate at the end of a world was tapped whose keys are not all there: leads to the next level that has one.
#pragma once
#include "worldmap/screens/KeysPopup.h"

class FindKey : public KeysPopup {
  public:
    void ClickFindKey();
    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;
};
