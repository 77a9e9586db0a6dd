// A dimming overlay for the whole screen, behind a popup or with holes around what a tutorial points out. Blocks
// taps outside the holes. To block taps without dimming, use a Blocker.
#pragma once
#include <vector>

#include "platform/draw/Painter.h"
#include "platform/scene/FieldList.h"
#include "platform/widgets/TouchTarget.h"

Hole HoleAround(const Node& node, float margin = 12);  // where the node is now; the hole doesn't follow it

class Shade : public TouchTarget {
  public:
    Color colour = Color::FromHex("#2318528c");
    std::vector<Hole> holes;  // in canvas coordinates; at most eight
    float drawMargin = 0;     // makes the holes look larger; when a tutorial step begins, it shrinks to 0
    float edgeMargin = 0;     // how far from the screen's edges the holes are drawn; rings need room there
    float touchMargin = 0;    // makes the holes larger for taps, without changing how they look
    Actions OnClick;          // called for taps outside the holes

    void AddHole(const Node& target, float margin = 12);
    bool IsInHole(Vec2 canvasPosition) const;
    Hole DrawnHole(const Hole& hole) const;  // the part of it that keeps `edgeMargin`

    void Fields(FieldList& f) override;
    void Draw(Painter& painter) override;
    bool HitTest(Vec2 canvasPosition) const override { return !IsInHole(canvasPosition); }
    void OnTapped(const Pointer&) override { OnClick(); }
};
