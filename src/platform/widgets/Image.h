// Shows a picture. On a node with a size the picture is stretched to fill it. Otherwise it has its own size,
// and its anchor is at the node's position.
#pragma once
#include "platform/draw/Painter.h"
#include "platform/scene/Component.h"

class Image : public Component {
  public:
    Picture picture;
    Fill fill = Fill::None;
    float amount = 1;  // visible fraction of a filled picture, 0 to 1
    Blend blend = Blend::Normal;
    bool shown = true;  // false hides only the picture, not the node

    void Show(std::string_view name);  // another picture by name

    void Fields(FieldList& f) override;
    void Draw(Painter& painter) override;
    bool Bounds(Rect& bounds) const override;
};
