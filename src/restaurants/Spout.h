// A bamboo pipe over a basin: it fills, tips over, pours for a moment and springs back.
#pragma once
#include "platform/scene/Component.h"

class Spout : public Component {
  public:
    Ref<Node> water;  // visible while it pours; the pipe is drawn in that position

    void Fields(FieldList& f) override;
    void OnStart() override;

  private:
    Task Cycle();
};
