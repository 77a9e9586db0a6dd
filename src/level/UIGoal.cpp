/*
 * Announces the level's goal, then opens the kitchen. Open() spawns the popup, and enabling it
 * fills the tiles from GameSetting, Goal() and Rule() before the animation task starts. That task
 * brings the board and SpineMC in, leaves time to read, sends both out and ends in OpenKitchen(),
 * which removes the popup.
 */
#include "level/UIGoal.h"

#include "app/AudioManage.h"
#include "level_ui/ChosenHelpers.h"
#include "level_ui/TopBar.h"
#include "platform/draw/Layers.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Text.h"
#include "restaurants/RestaurantSetup.h"
#include "state/GameSetting.h"
#include "state/LevelRules.h"
#include "state/LevelState.h"
#include "ui_fx/TimeText.h"

REGISTER_COMPONENT(UIGoal);

namespace {
constexpr Vec2 Above{0, 750}, FarLeft{-770, 0};

// In over its place by a little and back, in real time.
void ComeIn(Node& node, Vec2 from, Vec2 beyond) {
    // The node's place in the scene is where it must end, so it is read before the node is
    // shifted. The board starts 750 above it, passes to 50 below in 0.3 s and settles in 0.2 s.
    Vec2 rest = node.at;
    node.at = rest + from;
    Animate(node).MoveTo(rest + beyond).Over(0.3f).Next().MoveTo(rest).Over(0.2f).RealTime();
}
void Leave(Node& node, Vec2 to) { Animate(node).MoveBy(to).Over(0.5f).RealTime(); }
}

void UIGoal::Open() { TheStage().Spawn("popups/goal", TheStage().Root()).layer = Layer::Popup; }

void UIGoal::OnEnable() {
    AudioManage::PlaySlot(SoundList::LstSounds, 24);
    Fill();
    Run(Show());
}

void UIGoal::Fill() {
    // CUS_NUM is a time in mode 1 and a number of guests otherwise.
    bool timed = GameSetting.Mode_Level == 1;
    title->SayTerm("Level1", {LevelName()});
    txtCusNum->Say(timed ? MinutesAndSeconds(GameSetting.CUS_NUM) : std::to_string(GameSetting.CUS_NUM));
    target->SayTerm(timed ? "TargetMode2" : "TargetMode1");
    iconType->Show(timed ? "screens/parts/goal-time" : "screens/parts/goal-guests");
    if (auto* goal = Goal()) {
        imgType->Show(goal->picture);
        txtIsFinish->Say(OnGetGoalDescription(goal->type, GameSetting.GOAL));
    }
    if (auto* rule = Rule()) {
        imgCondition->Show(rule->picture);
        txtCondition->Say(OnGetGoalDescription(rule->type));
        return;
    }
    // Two tiles instead of three, in the middle.
    Node& third = *imgCondition->node().Parent();
    Node &first = *iconType->node().Parent(), &second = *imgType->node().Parent();
    third.SetActive(false);
    // Half the distance between neighbours: with tiles at -200, 0 and 200 it is 100, so the two
    // left end at -100 and 100. This needs evenly spaced tiles.
    float half = (second.at.x - first.at.x) / 2;
    first.at.x += half, second.at.x += half;
}

Task UIGoal::Show() {
    ComeIn(*imgBG, Above, {0, -50});
    ComeIn(*SpineMC, FarLeft, {30, 0});
    co_await RealSeconds(0.5f);
    co_await Seconds(1.5f);
    Leave(*imgBG, Above);
    Leave(*SpineMC, FarLeft);
    Animate(*veil).FadeAllTo(0).Over(0.5f).RealTime();
    // Lasts as long as the exit, because OpenKitchen() removes the node with everything still
    // moving on it.
    co_await RealSeconds(0.5f);
    OpenKitchen();
}

void UIGoal::OpenKitchen() {
    if (auto restaurant = RestaurantSetup::Instance()) restaurant->OpenFood();
    if (auto badges = FindComponent<ChosenHelpers>()) badges->Show();
    if (auto bar = TopBar::instance()) bar->showTimeCusLevel();
    node().Remove();
}

void UIGoal::Fields(FieldList& f) {
    f("imgBG", imgBG);
    f("SpineMC", SpineMC);
    f("veil", veil);
    f("title", title);
    f("txtCusNum", txtCusNum);
    f("target", target);
    f("txtIsFinish", txtIsFinish);
    f("txtCondition", txtCondition);
    f("iconType", iconType);
    f("imgType", imgType);
    f("imgCondition", imgCondition);
}
