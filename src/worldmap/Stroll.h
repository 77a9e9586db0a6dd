// Makes a figure walk back and forth between two points on a map or on the resort's island.
#pragma once
#include "platform/scene/Component.h"

class Stroll : public Component {
  public:
    Vec2 offset;  // to the other point
    float seconds = 5;

    void Fields(FieldList& f) override;
    void OnEnable() override;

  private:
    Task Walk();

    std::optional<Vec2> start;  // the walk starts here again after the figure was hidden
};
