// Darkens the whole screen behind a popup, or around what a tutorial points out. Blocks taps outside its holes.
#pragma once
#include "platform/draw/Painter.h"
#include "platform/scene/FieldList.h"
#include "platform/widgets/TouchTarget.h"

Hole HoleAround(const Node& node, float margin = 12);  // where the node is now; the hole doesn't follow it

class Shade : public TouchTarget {
  public:
    Color colour = Color::Hex("#2318528c");
    std::vector<Hole> holes;  // in canvas coordinates; at most eight
    float holeGrowth = 0;     // enlarges the drawn holes, for an animation that closes them
    float touchMargin = 0;    // taps pass through this far around the holes, too
    Actions OnClick;          // a tap outside the holes

    void AddHole(const Node& target, float margin = 12);  // adds a hole around this node
    bool IsInHole(Vec2 canvasPosition) const;

    void Fields(FieldList& f) override;
    void Draw(Painter& painter) override;
    bool HitTest(Vec2 canvasPosition) const override { return !IsInHole(canvasPosition); }
    void OnClicked(const Pointer&) override { OnClick(); }
};
