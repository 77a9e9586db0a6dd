// The party at the end of the last world, where everybody thanks the chef. Other worlds end with a letter instead.
// The party opens again when the player has won all stars of all worlds.
#pragma once
#include "worldmap/screens/Letter.h"

class Fireworks;

class Farewell : public Letter {
  public:
    static bool HasAllStars();  // of all worlds
    static bool WasAllStarsPartyShown();

  protected:
    void OnShow() override;
    void OnClose() override;

  private:
    void AnimateFiguresIn();
    void LightFireworks();
    Task RepeatFireworks(Ref<Fireworks> fireworks);
};
