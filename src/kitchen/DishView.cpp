/*
 * Turns a dish id into a list of pictures with transforms and draws them in list order. Show()
 * rebuilds the list and, if the dish exceeds maxSize, applies one extra transform to every part;
 * the highlights reuse it to land on the same spots. Drawing only replays the list, so a change of
 * maxSize or upgrade level shows after the next Show().
 */
#include "kitchen/DishView.h"

#include <algorithm>

#include "kitchen/Dishes.h"
#include "platform/base/BoundingBox.h"
#include "platform/draw/Painter.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/widgets/Image.h"
#include "state/GameSetting.h"

REGISTER_COMPONENT(DishView);

void DishView::Show(int newDish) {
    dish = newDish;
    parts.clear();
    fitTransform = {};
    if (dish == 0) return;
    for (const DishPart& part : PicturesOfDish(GameSetting.IDRestaurant, dish))
        if (Picture picture = Picture::Find(part.picture))
            parts.push_back({picture, {part.scale, 0, 0, part.scale, 0, part.offsetY}});
    // Only the width is tested, so a limit needs both values: a height of 0 would scale the dish
    // to nothing.
    if (maxSize.x > 0 && !parts.empty()) ShrinkToFit();
}

void DishView::ShrinkToFit() {
    BoundingBox box;
    for (auto& [picture, transform] : parts) box.Add(transform, picture.Bounds());
    const Rect area = box.ToRect();
    // The 1 prevents enlarging. A 200 x 100 dish with a limit of 100 x 80 gets min(1, 0.5, 0.8) =
    // 0.5.
    const float scale = std::min({1.0f, maxSize.x / area.size.x, maxSize.y / area.size.y});
    if (scale == 1) return;
    const Vec2 centre = area.Centre();
    // Moves the centre of the dish to the origin: with scale 0.5, a centre at x = 10 gives 10 *
    // 0.5 - 5 = 0.
    fitTransform = {scale, 0, 0, scale, -centre.x * scale, -centre.y * scale};
    for (Part& part : parts) part.transform = fitTransform * part.transform;
}

void DishView::HighlightMissingParts(int offeredDish) {
    for (const DishPart& part : MissingParts(GameSetting.IDRestaurant, dish, offeredDish)) {
        const Picture picture = Picture::Find(part.picture);
        // Computed anew because Show() may have drawn one picture of the whole dish, while the
        // missing parts are separate layers.
        const Matrix transform = fitTransform * Matrix{part.scale, 0, 0, part.scale, 0, part.offsetY};
        const Vec2 centre = picture.Bounds().Centre();
        Node& highlight = node().AddChild("missing");  // at the centre of the part, so that it grows evenly
        highlight.position = transform * centre;
        highlight.scale = {transform.a, transform.a};
        Node& pictureNode = highlight.AddChild("picture");
        pictureNode.position = centre * -1;
        pictureNode.Add<Image>().picture = picture;
        Tween tween = Animate(highlight);
        // Ends enlarged, so that the last step can shrink the part to its normal size before
        // removing it.
        for (float size : {1.35f, 1.0f, 1.35f, 1.0f, 1.35f})
            tween.ScaleTo(transform.a * size).Over(0.2f).Next();
        tween.ScaleTo(transform.a).Over(0.2f).Then([&highlight] { highlight.Remove(); });
    }
}

void DishView::Fields(FieldList& f) {
    f("dish", dish);
    f("maxSize", maxSize);
}

void DishView::Draw(Painter& painter) {
    for (auto& [picture, transform] : parts) painter.Draw(picture, {node().colour}, transform);
}

bool DishView::Bounds(Rect& bounds) const {
    if (parts.empty()) return false;
    bounds = parts.front().picture.Bounds();  // an approximation: only the rearmost part, not scaled to fit
    return true;
}
