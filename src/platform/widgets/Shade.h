// A veil over the whole screen, behind a popup or around what a lesson shows. Taps on it go no further; those on a lit
// hole reach what shows there.
#pragma once
#include "platform/draw/Painter.h"
#include "platform/scene/FieldList.h"
#include "platform/widgets/Touch.h"

Hole Around(const Node& node, float margin = 12);  // the room it takes on the canvas now

class Shade : public Touch {
  public:
    Color colour = Color::Hex("#2318528c");
    std::vector<Hole> holes;  // on the canvas, at most eight
    float wider = 0;          // as they are drawn, while the light closes in on its places
    float rim = 0;            // around them that hears taps as they do, where a ring is drawn
    Actions OnClick;          // a tap beside the popup

    void Light(const Node& node, float margin = 12);  // one more hole, around what this node shows now
    bool IsLit(Vec2 placeOnCanvas) const;

    void Fields(FieldList& f) override;
    void Draw(Painter& painter) override;
    bool Hit(Vec2 placeOnCanvas) const override { return !IsLit(placeOnCanvas); }
    void OnClicked(const Pointer&) override { OnClick(); }
};
