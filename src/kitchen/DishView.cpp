#include "kitchen/DishView.h"

#include "kitchen/Dishes.h"
#include "platform/draw/Painter.h"
#include "platform/scene/FieldList.h"
#include "state/GameSetting.h"

REGISTER_COMPONENT(DishView);

void DishView::Show(int newDish) {
    dish = newDish;
    parts.clear();
    if (!dish) return;
    for (const DishPart& part : PicturesOfDish(GameSetting.IDRestaurant, dish))
        if (Picture picture = Picture::Find(part.picture))
            parts.push_back({picture, {part.size, 0, 0, part.size, 0, part.up}});
    if (fits.x > 0 && !parts.empty()) Fit();
}

void DishView::Fit() {
    Vec2 least{1e6f, 1e6f}, most{-1e6f, -1e6f};
    for (auto& [picture, lies] : parts) {
        const Rect box = picture.Bounds();
        const Vec2 low = lies * box.at, high = lies * (box.at + box.size);
        least = {std::min(least.x, low.x), std::min(least.y, low.y)};
        most = {std::max(most.x, high.x), std::max(most.y, high.y)};
    }
    const float size = std::min({1.0f, fits.x / (most.x - least.x), fits.y / (most.y - least.y)});
    if (size == 1) return;
    const Vec2 middle = (least + most) * 0.5f;
    for (Part& part : parts)
        part.lies = Matrix{size, 0, 0, size, -middle.x * size, -middle.y * size} * part.lies;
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
