// A figure that walks back and forth between two places of a map or of the island.
#pragma once
#include "platform/scene/Component.h"

class Stroll : public Component {
  public:
    Vec2 way;  // offset to the other place
    float seconds = 5;

    void Fields(FieldList& f) override;
    void OnEnable() override;

  private:
    Task Walk();

    std::optional<Vec2> begin;  // of the walk, which the restaurant may interrupt by hiding the figure
};
