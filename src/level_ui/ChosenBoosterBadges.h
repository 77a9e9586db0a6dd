// The badges on the top bar for two boosters that the player can choose before a level: no burning and double coins.
// The badges fly there one after the other when the kitchen opens. The booster for quick pans needs none, because
// it changes the look of the cooking clocks.
#pragma once
#include "platform/scene/Component.h"

class ChosenBoosterBadges : public Component {
  public:
    void Show();  // call this when the kitchen opens

    void Fields(FieldList& f) override;
    void OnCreate() override;

  private:
    Task FlyToBar();
    Ref<Node> objX2Coin, objNoFire;
};
