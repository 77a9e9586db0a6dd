// Draws a dish, for example in an order bubble or in the chef's hand. Its picture improves with kitchen upgrades.
#pragma once
#include <vector>

#include "platform/draw/Picture.h"
#include "platform/scene/Component.h"

class DishView : public Component {
  public:
    Vec2 maxSize;         // larger dishes are scaled down; 0: no limit
    void Show(int dish);  // Dish::id of a dish in the current restaurant; 0: nothing
    int ShownDish() const { return dish; }
    // For a guest who ordered this dish but was offered another: briefly pulses the parts that `offeredDish` lacks.
    void HighlightMissingParts(int offeredDish);

    void Fields(FieldList& f) override;
    void OnCreate() override { Show(dish); }
    void Draw(Painter& painter) override;
    bool Bounds(Rect& bounds) const override;

  private:
    void ShrinkToFit();

    int dish = 0;
    Matrix fitTransform{};  // scales and centres the dish; identity if it fits as it is
    struct Part {
        Picture picture;
        Matrix transform;
    };
    std::vector<Part> parts;
};
