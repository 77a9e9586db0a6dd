// The jug of a drinks stand. It moves to the glass that is being filled, tilts, and returns to its place afterwards.
#pragma once
#include <functional>
#include <string>

#include "platform/scene/Component.h"

class Jug : public Component {
  public:
    std::string picture;  // "pizza/stations/jug" stands for the pictures jug-lv1 to jug-lv3
    int itemNumber = 0;   // the drink, whose upgrade level chooses the picture
    Vec2 pourOffset;      // from the glass to the jug while it pours

    void PourInto(const Node* glass);  // null: moves the jug back to its place
    bool IsPouring() const;
    std::function<void()> onPouring;  // called when the jug has reached a glass

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;

  private:
    Vec2 restPosition, target;  // `target`: where the jug is or is moving to
};
