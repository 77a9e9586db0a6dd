// Everybody thanks the chef at the end of the last world, and once more for the last star of all.
#pragma once
#include "worldmap/screens/Letter.h"

class Fireworks;

class Farewell : public Letter {
  public:
    static bool HasAllStars();  // of all worlds
    static bool HasThanked();   // him for them

  protected:
    void OnShow() override;

  private:
    void BringEverybody();
    void LightFireworks();
    Task Celebrate(Ref<Fireworks> show);
};
