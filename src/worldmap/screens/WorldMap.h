// The choice of world: a postcard for each. One that lies behind all keys of the world before opens here, before the player's
// eyes; one that is not on this device yet is fetched together with the restaurant where he goes on.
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
