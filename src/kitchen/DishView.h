// Draws a dish at the player's upgrade levels: in an order bubble, on a tray or in the chef's hand.
#pragma once
#include <vector>

#include "platform/draw/Picture.h"
#include "platform/scene/Component.h"

class DishView : public Component {
  public:
    void Show(int dish);  // a dish of the current restaurant; 0: nothing
    int ShownDish() const { return dish; }
    void PointOutMissing(int offered);  // highlights the parts of this dish that the dish `offered` lacks

    void Fields(FieldList& f) override;
    void OnCreate() override { Show(dish); }
    void Draw(Painter& painter) override;
    bool Bounds(Rect& bounds) const override;

  private:
    void ShrinkToFit();

    int dish = 0;
    Matrix fitTransform{};  // scales and centres the dish; identity if it fits as it is
    Vec2 maxSize;           // larger dishes are scaled down; 0: no limit
    struct Part {
        Picture picture;
        Matrix transform;
    };
    std::vector<Part> parts;
};
