// The truck on the map that brings cupcakes every two hours: it tells how long that takes, or that they are there.
#pragma once
#include "platform/scene/Component.h"

class Text;

class CupcakeTruck : public Component {
  public:
    void CheckTimeCupcake();  // again after cupcakes were taken

    void Fields(FieldList& f) override;
    void OnEnable() override;

  private:
    Ref<Text> txtCupcake;  // what the player has
    Ref<Text> txtCollect;  // the time left
    Ref<Node> btnCupCake;  // a sign that they are there
};
