// Shows a picture. If the node has a size, the picture is stretched to fill it (as a nine-slice if it has slices).
// Otherwise the picture has its own size, and its anchor (see Picture.h) is at the node's position.
#pragma once
#include <string_view>

#include "platform/draw/Painter.h"
#include "platform/scene/Component.h"

class Image : public Component {
  public:
    Picture picture;
    Fill fill = Fill::None;  // direction in which `fillAmount` uncovers the picture; None: shows all of it
    float fillAmount = 1;    // the visible fraction of the picture, from 0 to 1
    Blend blend = Blend::Normal;
    bool isShown = true;  // false hides the picture, but not the node's children

    void SetPicture(std::string_view name);  // such as "ui/popup-panel"; an unknown name logs an error

    void Fields(FieldList& f) override;
    void Draw(Painter& painter) override;
    bool Bounds(Rect& bounds) const override;
};
