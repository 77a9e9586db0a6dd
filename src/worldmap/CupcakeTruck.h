// The truck on the map that brings cupcakes, which restore the patience of guests. A new batch is ready two hours
// after the last one was collected; the truck shows the time left until then.
#pragma once
#include "platform/scene/Component.h"

class Text;

class CupcakeTruck : public Component {
  public:
    void CheckTimeCupcake();  // updates what the truck shows

    void Fields(FieldList& f) override;
    void OnEnable() override;

  private:
    Ref<Text> txtCupcake;  // the number of cupcakes that the player has
    Ref<Text> txtCollect;  // the time left
    Ref<Node> btnCupCake;  // visible while a batch is ready
};
