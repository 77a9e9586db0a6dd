// The truck on the map that brings cupcakes every two hours. Shows the time left, or that they have arrived.
#pragma once
#include "platform/scene/Component.h"

class Text;

class CupcakeTruck : public Component {
  public:
    void CheckTimeCupcake();  // also called when cupcakes were collected

    void Fields(FieldList& f) override;
    void OnEnable() override;

  private:
    Ref<Text> txtCupcake;  // how many the player has
    Ref<Text> txtCollect;  // the time left
    Ref<Node> btnCupCake;  // shown when cupcakes have arrived
};
