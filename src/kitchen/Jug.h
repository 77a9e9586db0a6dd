// The jug of a drinks stand: leans over the glass that is being filled, else it stands in its place.
#pragma once
#include <string>

#include "platform/scene/Component.h"

class Jug : public Component {
  public:
    std::string picture;  // "pizza/stations/jug": by the level of the drink
    int product = 0;      // the drink
    Vec2 beside;          // its place from the glass

    void PourInto(const Node* glass);  // none: back to its place

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;

  private:
    Vec2 stand, there;
};
