// Somebody walks to and fro between two places of the map.
#pragma once
#include "platform/scene/Component.h"

class Stroll : public Component {
  public:
    Vec2 way;  // to the other place
    float seconds = 5;

    void OnEnable() override;

  private:
    Task Walk();

    std::optional<Vec2> begin;  // his restaurant may hide him anywhere on his way
};
