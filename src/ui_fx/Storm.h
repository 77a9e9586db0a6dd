// Endless rain with lightning now and then. The drops are drawn so that the end of each fall matches its start.
#pragma once
#include "platform/scene/Component.h"

class Storm : public Component {
  public:
    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnUpdate() override;

  private:
    Ref<Node> lightning;
    Vec2 rest;
    float time = 0;
};
