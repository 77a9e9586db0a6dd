// A lock whose keys are all there: opens the next ten levels, or hands over to the restaurant that lies behind it.
#pragma once
#include "worldmap/screens/KeysPopup.h"

class UnlockLevel : public KeysPopup {
  public:
    void ClickUnlock();
    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;
};
