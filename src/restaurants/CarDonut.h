// A car that drives past outside the windows again and again, each time in a random direction.
#pragma once
#include <vector>

#include "platform/scene/Component.h"

class CarDonut : public Component {
  public:
    void Fields(FieldList& f) override;
    void OnStart() override;

  private:
    Task Drive();
    std::vector<Ref<Node>> wheels;
    float timeRotion = 9;                           // seconds from one side to the other
    Vec2 PosLeft{-1000, 178}, PosRight{1000, 178};  // the two ends of the road
};
