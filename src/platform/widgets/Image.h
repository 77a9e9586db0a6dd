// Shows a picture. If the node has a size, the picture is stretched to fill it. Otherwise the picture has its own
// size, and its anchor is at the node's position.
#pragma once
#include "platform/draw/Painter.h"
#include "platform/scene/Component.h"

class Image : public Component {
  public:
    Picture picture;
    Fill fill = Fill::None;
    float amount = 1;  // from 0 to 1: how much of the picture is visible, starting from one side; needs `fill`
    Blend blend = Blend::Normal;
    bool shown = true;  // false hides the picture, but not the node's children

    void SetPicture(std::string_view name);

    void Fields(FieldList& f) override;
    void Draw(Painter& painter) override;
    bool Bounds(Rect& bounds) const override;
};
