#include "level_ui/UIGoal.h"

#include <functional>

#include "app/AudioManage.h"
#include "level/LevelState.h"
#include "level_ui/BoostGameplay.h"
#include "level_ui/ChosenBoosterBadges.h"
#include "level_ui/TopBar.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Shade.h"
#include "platform/widgets/Text.h"
#include "popups/GoalTiles.h"
#include "restaurants/RestaurantSetup.h"
#include "state/LevelRules.h"

REGISTER_COMPONENT(UIGoal);

namespace {
constexpr Vec2 AboveScreen{0, 750}, LeftOfScreen{-770, 0};  // offsets

// Moves the node in, slightly past its final position and back, in real time.
void SlideIn(Node& node, Vec2 offset, Vec2 overshoot) {
    Vec2 rest = node.position;
    node.position = rest + offset;
    Animate(node).MoveTo(rest + overshoot).Over(0.3f).Next().MoveTo(rest).Over(0.2f).RealTime();
}
void SlideOut(Node& node, Vec2 offset) { Animate(node).MoveBy(offset).Over(0.5f).RealTime(); }
}

void UIGoal::OnEnable() {
    AudioManage::PlayGoalSound();
    FillPanel();
    veil->Get<Shade>()->OnClick.Set([this] { wasTapped = true; });
    Run(PlayIntroduction());
}

void UIGoal::FillPanel() {
    title->SetTextKey("Level1", {LevelName()});
    FillGoalTiles({.lengthPicture = *iconType,
                   .goalPicture = *imgType,
                   .rulePicture = *imgCondition,
                   .length = *txtCusNum,
                   .lengthTitle = *target,
                   .goal = *txtIsFinish,
                   .rule = *txtCondition});
    burntFoodNote->SetActive(HasRule(LEVEL_TYPE::NO_RECYLE));  // not even burnt food may be thrown away
}

Task UIGoal::PlayIntroduction() {
    SlideIn(*imgBG, AboveScreen, {0, -50});
    SlideIn(*SpineMC, LeftOfScreen, {30, 0});
    co_await RealSeconds(0.5f);
    // Unlike the animations, this delay is in game time: if Stage::timeScale is 0, the panel stays until a tap.
    constexpr double ReadingSeconds = 1.5;
    std::function<bool()> hasBeenRead = [this, closingTime = TheStage().gameTime + ReadingSeconds] {
        return wasTapped || TheStage().gameTime >= closingTime;
    };
    co_await Until(hasBeenRead);
    SlideOut(*imgBG, AboveScreen);
    SlideOut(*SpineMC, LeftOfScreen);
    Animate(*veil).FadeAllTo(0).Over(0.5f).RealTime();
    co_await RealSeconds(0.5f);
    OpenKitchen();
}

void UIGoal::OpenKitchen() {
    OnUseBoostLevelscreen();  // takes the chosen boosters out of the player's stock, except speed
    auto boosters = BoostGameplay::Instance();
    if (boosters)
        boosters->UseSpeedBoosterIfChosen();  // if speed was chosen, uses it and takes it out of the stock
    if (auto restaurant = RestaurantSetup::Instance()) restaurant->OpenFood();  // opens the kitchen
    if (boosters) boosters->CheckUnlockBoost();  // highlights the boosters that this level introduces
    if (auto badges = FindComponent<ChosenBoosterBadges>()) badges->Show();
    if (auto bar = TopBar::instance()) bar->showTimeCusLevel();  // fills the time bar, plays the start sound
    node().Remove();
}

void UIGoal::Fields(FieldList& f) {
    f("imgBG", imgBG);
    f("SpineMC", SpineMC);
    f("veil", veil);
    f("note", burntFoodNote);
    f("title", title);
    f("txtCusNum", txtCusNum);
    f("target", target);
    f("txtIsFinish", txtIsFinish);
    f("txtCondition", txtCondition);
    f("iconType", iconType);
    f("imgType", imgType);
    f("imgCondition", imgCondition);
}
