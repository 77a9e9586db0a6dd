// The badges on the top bar for the boosters against burning and for double coins, if the player chose them
// before the level. They fly there one after the other when the kitchen opens.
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
