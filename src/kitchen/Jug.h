// The jug of a drinks stand. It moves to the glass that is being filled, tilts, and returns to its place afterwards.
#pragma once
#include <string>

#include "platform/scene/Component.h"

class Jug : public Component {
  public:
    std::string picture;  // "pizza/stations/jug", drawn at the drink's upgrade level
    int item = 0;         // the drink, see state/Items.h
    Vec2 pourOffset;      // from the glass to the jug while it pours

    void PourInto(const Node* glass);  // null: goes back

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;

  private:
    Vec2 restPosition, target;  // `target`: where it is or is moving to
};
