// Rain that falls for ever, and a lightning now and then. Its drops are drawn so that they fit after each fall.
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
