// The choice of worlds, with a postcard for each. A player who has all keys of a world watches the next one
// being unlocked here. A world that is not on this device yet is downloaded together with the restaurant
// where the player continues.
#pragma once
#include "popups/UIPopup.h"

class WorldMap : public UIPopup {
  public:
    void Enter(int world);

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;
    void OnUncovered() override;

  private:
    void ShowCard(int world);
    void ShowButton(int world);
    Task Unlock(int world);
};
