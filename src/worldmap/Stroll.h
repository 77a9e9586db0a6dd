// Makes a figure walk back and forth between two points on a map or on the resort's island.
#pragma once
#include <optional>

#include "platform/scene/Component.h"

class Stroll : public Component {
  public:
    Vec2 offset;        // from the first point to the second
    float seconds = 5;  // in each direction

    void Fields(FieldList& f) override;
    void OnEnable() override;

  private:
    Task Walk();

    // Where the figure first appears. Each time it is activated, the walk begins here.
    std::optional<Vec2> firstPoint;
};
