// Shows a dish as the player's upgrades make it: in a bubble, on a tray, in the chef's hand.
#pragma once
#include <vector>

#include "platform/draw/Picture.h"
#include "platform/scene/Component.h"

class DishView : public Component {
  public:
    void Show(int dish);  // of the current restaurant; 0: nothing
    int Shown() const { return dish; }
    void PointOut(int offered);  // what that dish lacks swells on this one

    void Fields(FieldList& f) override;
    void OnCreate() override { Show(dish); }
    void Draw(Painter& painter) override;
    bool Bounds(Rect& bounds) const override;

  private:
    void Fit();

    int dish = 0;
    Matrix fitted{};  // how that changes its parts
    Vec2 fits;        // a larger dish is drawn smaller; 0: any size
    struct Part {
        Picture picture;
        Matrix lies;
    };
    std::vector<Part> parts;
};
