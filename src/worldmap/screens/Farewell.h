// A party where everybody thanks the chef: at the end of the last world, and again when the very last star is
// won.
#pragma once
#include "worldmap/screens/Letter.h"

class Fireworks;

class Farewell : public Letter {
  public:
    static bool HasAllStars();  // in all worlds
    static bool WasThanked();   // for all stars

  protected:
    void OnShow() override;

  private:
    void AnimateFiguresIn();
    void LightFireworks();
    Task Celebrate(Ref<Fireworks> fireworks);
};
