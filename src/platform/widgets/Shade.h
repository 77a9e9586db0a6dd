// A veil over the whole screen, behind a popup or around what a tutorial shows. It blocks taps, except in its holes.
#pragma once
#include "platform/draw/Painter.h"
#include "platform/scene/FieldList.h"
#include "platform/widgets/TouchTarget.h"

Hole HoleAround(const Node& node, float margin = 12);  // covers its current area on the canvas

class Shade : public TouchTarget {
  public:
    Color colour = Color::Hex("#2318528c");
    std::vector<Hole> holes;  // on the canvas, at most eight
    float wider = 0;          // enlarges the drawn holes, while the light closes in on them
    float rim = 0;            // taps pass through this far around the holes, where a ring is drawn
    Actions OnClick;          // a tap outside the popup

    void Light(const Node& node, float margin = 12);  // adds a hole for the current area of this node
    bool IsInHole(Vec2 canvasPosition) const;

    void Fields(FieldList& f) override;
    void Draw(Painter& painter) override;
    bool Hit(Vec2 canvasPosition) const override { return !IsInHole(canvasPosition); }
    void OnClicked(const Pointer&) override { OnClick(); }
};
