#include "tutorials/UIInstructionHandle.h"

#include <algorithm>
#include <utility>

#include "app/AudioManage.h"
#include "kitchen/ClockManage.h"
#include "kitchen/DishView.h"
#include "kitchen/Dishes.h"
#include "kitchen/DrinkMachine.h"
#include "kitchen/ItemClick.h"
#include "kitchen/Station.h"
#include "level/CustomerObject.h"
#include "level/HeartTimeLest.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "popups/Parts.h"
#include "state/GameSetting.h"
#include "state/Items.h"
#include "tutorials/Recipes.h"

REGISTER_COMPONENT(UIInstructionHandle);

namespace {
constexpr int MaxIngredients = 4;
// The recipe card slides out as far as its recipe is wide.
constexpr float DishWidth = 100, IngredientWidth = 74;
constexpr float SlideSeconds = 0.5f;
constexpr Vec2 MaxPictureSize{53, 50};

std::string NumberedName(const char* name, int number) { return name + std::to_string(number); }

// A machine that fills a tray is shown as that tray, and a pan (its clock has `burns` set) as the food it cooks. But if
// that is the finished dish, the pan itself is shown, because the dish stands beside it, after the arrow.
std::string PictureOf(const ItemClick& place, int panDish, bool isLast) {
    const Station& station = *place.station;
    if (place.machine && !place.machine->trayPicture.empty())
        return PictureAtLevel(place.machine->trayPicture + "-1",  // with one portion
                              UpgradeLevel(place.machine->drinkItem));
    std::string food;
    if (place._clock && place._clock->burns && !isLast) food = station.CookedPicture(panDish);
    // The stands for cola and lemonade have another picture with their jug and glasses.
    if (food.empty()) food = PictureAtLevel(station.family + "-full", station.Level());
    return food.empty() ? PictureAtLevel(station.family, station.Level()) : food;
}

// The dish with the most steps, because nobody needs a recipe for a drink.
int HardestOf(const std::vector<int>& dishes) {
    return *std::ranges::max_element(dishes, {}, [](int dish) { return PlacesToTapFor(dish).size(); });
}
}

void UIInstructionHandle::Fields(FieldList& f) {
    f.Action("OnMoveOut", &UIInstructionHandle::OnMoveOut);
    f.Action("OnMoveIn", &UIInstructionHandle::OnMoveIn);
    f.Action("OnClickInstructionButton", &UIInstructionHandle::OnClickInstructionButton);
}

void UIInstructionHandle::OnStart() {
    startBarPosX = node().position.x;
    OnSetInstruction(0, {});
}

void UIInstructionHandle::OnMoveOut() {
    if (std::exchange(isLock, true)) return;  // the card is already sliding out
    Cancel("move in");
    ShowRecipe();
    AudioManage::PlayButtonClick();
    StopTweens(node());
    Animate(node()).MoveToX(endBarPosX).Over(SlideSeconds).Then([this] { isLock = false; });
}

void UIInstructionHandle::OnMoveIn() {
    StopTweens(node());
    Animate(node()).MoveToX(startBarPosX).Over(SlideSeconds).Ease(Ease::OutBack).Then([this] {
        isLock = false;
    });
}

void UIInstructionHandle::OnClickInstructionButton() {
    if (isLock) return;
    bool isOut = node().position.x > (startBarPosX + endBarPosX) / 2;
    if (isOut) return OnMoveIn();
    OnMoveOut();
    constexpr float ReadingSeconds = 2;
    After(SlideSeconds + ReadingSeconds, "move in", [this] { OnMoveIn(); });
}

void UIInstructionHandle::ShowRecipe() {
    CustomerObject* guest = LeastPatientGuest();
    int dish = guest && !guest->ProductID.empty() ? HardestOf(guest->ProductID) : shownDish;
    const auto& orders = GameSetting._infoCusLevel;
    if (!dish && !orders.empty()) dish = orders.begin()->second.IDFood1;  // the first guest's order
    std::vector<std::string> ingredients;
    int panDish = 0;  // the dish that the next pan cooks, set by the box before it
    const auto places = PlacesToTapFor(dish);
    const bool isTooLong =
        std::ranges::count_if(places, [](auto* place) { return place && place->station; }) > MaxIngredients;
    for (ItemClick* place : places) {
        if (!place || !place->station) continue;
        if (isTooLong && place->_clock) continue;  // leaves out the pan; its box of raw food is shown
        auto picture = PictureOf(*place, panDish, place == places.back());
        if (!picture.empty()) ingredients.push_back(picture);
        panDish = place->dishForPans;
    }
    OnSetInstruction(dish, ingredients);
}

void UIInstructionHandle::OnSetInstruction(int dish, const std::vector<std::string>& ingredients) {
    shownDish = dish;
    int count = std::min(MaxIngredients, static_cast<int>(ingredients.size()));
    endBarPosX = startBarPosX + DishWidth + IngredientWidth * static_cast<float>(count);
    Part(*this, "dish").Get<DishView>()->Show(dish);
    for (int i = 0; i < MaxIngredients; ++i) {
        int slot = MaxIngredients - i;  // from the right: the last ingredient is next to the dish
        bool isUsed = i < count;
        ShowPart(*this, NumberedName("ingredient-", slot), isUsed);
        ShowPart(*this, NumberedName("plus-", slot), isUsed);
        if (isUsed)
            FitPicture(Part(*this, NumberedName("ingredient-", slot)).Child(0),
                       ingredients[static_cast<size_t>(count - 1 - i)], {}, MaxPictureSize);
    }
}
