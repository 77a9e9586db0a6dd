// Shows a dish as the player's upgrades make it: in a bubble, on a tray, in the chef's hand.
#pragma once
#include <vector>

#include "platform/draw/Picture.h"
#include "platform/scene/Component.h"

class DishView : public Component {
  public:
    void Show(int dish);  // of the current restaurant; 0: nothing
    int Shown() const { return dish; }

    void Fields(FieldList& f) override;
    void Draw(Painter& painter) override;
    bool Bounds(Rect& bounds) const override;

  private:
    int dish = 0;
    struct Part {
        Picture picture;
        Matrix lies;
    };
    std::vector<Part> parts;
};
