// Opens when the player taps a gate without having all its keys. Leads to the next level where a key can be
// won.
#pragma once
#include "worldmap/screens/KeysPopup.h"

class FindKey : public KeysPopup {
  public:
    void ClickFindKey();
    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;
};
