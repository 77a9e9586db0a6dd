#include "kitchen/DishView.h"

#include "kitchen/Dishes.h"
#include "platform/base/Box.h"
#include "platform/draw/Painter.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/widgets/Image.h"
#include "state/GameSetting.h"

REGISTER_COMPONENT(DishView);

void DishView::Show(int newDish) {
    dish = newDish;
    parts.clear();
    fitted = {};
    if (!dish) return;
    for (const DishPart& part : PicturesOfDish(GameSetting.IDRestaurant, dish))
        if (Picture picture = Picture::Find(part.picture))
            parts.push_back({picture, {part.size, 0, 0, part.size, 0, part.up}});
    if (fits.x > 0 && !parts.empty()) Fit();
}

void DishView::Fit() {
    Box box;
    for (auto& [picture, lies] : parts) box.Add(lies, picture.Bounds());
    const Rect all = box.Area();
    const float size = std::min({1.0f, fits.x / all.size.x, fits.y / all.size.y});
    if (size == 1) return;
    const Vec2 middle = all.Centre();
    fitted = {size, 0, 0, size, -middle.x * size, -middle.y * size};
    for (Part& part : parts) part.lies = fitted * part.lies;
}

void DishView::PointOut(int offered) {
    for (const DishPart& part : MissingOnDish(GameSetting.IDRestaurant, dish, offered)) {
        const Picture picture = Picture::Find(part.picture);
        const Matrix lies = fitted * Matrix{part.size, 0, 0, part.size, 0, part.up};
        const Vec2 middle = picture.Bounds().Centre();
        Node& piece = node().AddChild("missing");  // a node of its own, so that it grows around its centre
        piece.at = lies * middle;
        piece.scale = {lies.a, lies.a};
        Node& drawn = piece.AddChild("picture");
        drawn.at = middle * -1;
        drawn.Add<Image>().picture = picture;
        Tween tween = Animate(piece);
        for (float size : {1.35f, 1.0f, 1.35f, 1.0f, 1.35f}) tween.ScaleTo(lies.a * size).Over(0.2f).Next();
        tween.ScaleTo(lies.a).Over(0.2f).Then([&piece] { piece.Remove(); });
    }
}

void DishView::Fields(FieldList& f) {
    f("dish", dish);
    f("fits", fits);
}

void DishView::Draw(Painter& painter) {
    for (auto& [picture, lies] : parts) painter.Draw(picture, {node().colour}, lies);
}

bool DishView::Bounds(Rect& bounds) const {
    if (parts.empty()) return false;
    bounds = parts.front().picture.Bounds();
    return true;
}
