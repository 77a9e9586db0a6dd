#include "platform/widgets/Image.h"

#include <span>

#include "platform/scene/FieldList.h"

REGISTER_COMPONENT(Image);

// The names in scene files, in the order of the enumerators.
std::span<const std::string_view> NamesOf(Fill) {
    static constexpr std::string_view names[]{"None", "Right", "Left", "Up", "Down", "Clockwise"};
    return names;
}
std::span<const std::string_view> NamesOf(Blend) {
    static constexpr std::string_view names[]{"Normal", "Add"};
    return names;
}

void Image::SetPicture(std::string_view name) { picture = Picture::Find(name); }

void Image::Draw(Painter& painter) {
    if (!isShown) return;
    Painter::Look look{.blend = blend, .fill = fill, .fillAmount = fillAmount};
    const Node& self = node();
    if (self.size == Vec2{}) painter.Draw(picture, look);
    else painter.DrawStretched(picture, {-self.pivot * self.size, self.size}, look);
}

bool Image::Bounds(Rect& bounds) const {
    bounds = picture.Bounds();  // Node::Bounds asks for this only if the node has no size
    return static_cast<bool>(picture);
}

void Image::Fields(FieldList& f) {
    f("picture", picture);
    f("fill", fill);
    f("amount", fillAmount);
    f("blend", blend);
    f("shown", isShown);
}
