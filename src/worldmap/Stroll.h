// Somebody walks to and fro between two places of the map.
#pragma once
#include "platform/scene/Component.h"

class Stroll : public Component {
  public:
    Vec2 to;
    float seconds = 5;

    void Fields(FieldList& f) override;
    void OnStart() override;

  private:
    Task Walk();
};
