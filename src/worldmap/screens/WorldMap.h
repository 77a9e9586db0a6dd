// The choice of worlds, with a card for each. If the player has all keys of a world, the next world is
// unlocked here with an animation. A world that is not on this device yet is downloaded together with the
// restaurant where the player continues.
#pragma once
#include "popups/UIPopup.h"

class WorldMap : public UIPopup {
  public:
    // Goes to the world's map if the world is unlocked. If the player is already there, only closes this screen.
    void Enter(int world);

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;
    void OnUncovered() override;

  private:
    void UpdateCard(int world);
    void UpdateButton(int world);  // the button below the world's card
    Task Unlock(int world);
};
