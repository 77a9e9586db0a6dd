// Shows one picture. On a node without a size it has its own size and stands on its anchor; on a node with a size it
// is stretched into it.
#pragma once
#include "platform/draw/Painter.h"
#include "platform/scene/Component.h"

class Image : public Component {
  public:
    Picture picture;
    Fill fill = Fill::None;
    float amount = 1;  // how much of a filled picture shows, 0 to 1
    Blend blend = Blend::Normal;
    bool shown = true;  // hides the picture alone, not the node

    void Show(std::string_view name);  // another picture by name

    void Fields(FieldList& f) override;
    void Draw(Painter& painter) override;
    bool Bounds(Rect& bounds) const override;
};
