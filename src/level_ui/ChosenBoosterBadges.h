// The badges on the top bar for boosters that the player chose before the level. They fly there one after the
// other when the kitchen opens.
#pragma once
#include "platform/scene/Component.h"

class ChosenBoosterBadges : public Component {
  public:
    void Show();

    void Fields(FieldList& f) override;
    void OnCreate() override;

  private:
    Task Appear();
    Ref<Node> objX2Coin, objNoFire;
};
