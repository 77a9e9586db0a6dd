// The choice of worlds, with a card for each. If the player has all keys of a world, the next world is
// unlocked here with an animation. A world that is not on this device yet is downloaded together with the
// restaurant where the player continues.
#pragma once
#include "popups/UIPopup.h"

class WorldMap : public UIPopup {
  public:
    void Enter(int world);  // goes to the world's map; only closes this screen if the player is already there

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;
    void OnUncovered() override;

  private:
    void ShowCard(int world);
    void ShowButton(int world);  // on the world's card
    Task Unlock(int world);
};
