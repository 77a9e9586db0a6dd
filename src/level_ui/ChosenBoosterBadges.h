// Badges on the top bar for the boosters chosen before the level. They fly there one after the other when the
// kitchen opens.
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
