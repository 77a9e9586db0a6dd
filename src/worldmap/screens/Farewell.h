// A party where everybody thanks the chef. It takes the place of the letter at the end of the last world, and opens
// again when the player has won all stars of all worlds.
#pragma once
#include "worldmap/screens/Letter.h"

class Fireworks;

class Farewell : public Letter {
  public:
    static bool HasAllStars();  // of all worlds
    static bool WasThanked();   // the party for all stars has already been shown

  protected:
    void OnShow() override;

  private:
    void AnimateFiguresIn();
    void LightFireworks();
    Task Celebrate(Ref<Fireworks> fireworks);
};
