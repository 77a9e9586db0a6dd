// Somebody walks to and fro between two places of a map or of the island.
#pragma once
#include "platform/scene/Component.h"

class Stroll : public Component {
  public:
    Vec2 way;  // to the other place
    float seconds = 5;

    void Fields(FieldList& f) override;
    void OnEnable() override;

  private:
    Task Walk();

    std::optional<Vec2> begin;  // his restaurant may hide him anywhere on his way
};
