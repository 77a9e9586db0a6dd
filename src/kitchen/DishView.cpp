#include "kitchen/DishView.h"

#include "kitchen/Dishes.h"
#include "platform/draw/Painter.h"
#include "platform/scene/FieldList.h"
#include "state/GameSetting.h"

REGISTER_COMPONENT(DishView);

void DishView::Show(int newDish) {
    dish = newDish;
    ShowPictures(dish ? PicturesOfDish(GameSetting.IDRestaurant, dish) : std::vector<std::string>{});
}

void DishView::ShowPictures(const std::vector<std::string>& names) {
    pictures.clear();
    for (auto& name : names)
        if (Picture picture = Picture::Find(name)) pictures.push_back(picture);
}

void DishView::Fields(FieldList& f) { f("dish", dish); }

void DishView::Draw(Painter& painter) {
    for (Picture picture : pictures) painter.Draw(picture, {node().colour});
}

bool DishView::Bounds(Rect& bounds) const {
    if (pictures.empty()) return false;
    bounds = pictures.front().Bounds();
    return true;
}
