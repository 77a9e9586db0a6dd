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
}

void DishView::Fields(FieldList& f) { f("dish", dish); }

void DishView::Draw(Painter& painter) {
    for (auto& [picture, lies] : parts) painter.Draw(picture, {node().colour}, lies);
}

bool DishView::Bounds(Rect& bounds) const {
    if (parts.empty()) return false;
    bounds = parts.front().picture.Bounds();
    return true;
}
