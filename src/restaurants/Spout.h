// A bamboo water feature in a restaurant. The pipe fills, tips over, pours for a moment and springs back, again and
// again.
#pragma once
#include "platform/scene/Component.h"

class Spout : public Component {
  public:
    Ref<Node> water;  // visible while the pipe pours

    void Fields(FieldList& f) override;
    void OnStart() override;

  private:
    Task Cycle();
};
