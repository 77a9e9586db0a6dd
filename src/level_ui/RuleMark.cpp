/*
 * Shows the picture of the level's rule and, once that rule is broken, plays a timed sequence with
 * the spotlight and the explanation. ShowBrokenRule saves the icon's place in savedBarState before
 * ShowAtFront moves anything, and Finish restores it from there. The normal end, an early end and
 * disabling all go through Finish, so each leaves the icon in the same state.
 */
#include "level_ui/RuleMark.h"

#include "app/AudioManage.h"
#include "kitchen/ClockManage.h"
#include "kitchen/ItemClick.h"
#include "platform/draw/Layers.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Shade.h"
#include "platform/widgets/Text.h"
#include "state/GameSupportUI.h"
#include "state/LevelEvents.h"
#include "state/LevelRules.h"

REGISTER_COMPONENT(RuleMark);

namespace {
constexpr Vec2 FrontPosition{0, 90};
constexpr float FrontScale = 3;

// Returns where the rule was broken: the bin or the first burnt pan; null for other rules.
const Node* FindCulprit(LEVEL_TYPE rule) {
    if (rule == LEVEL_TYPE::NO_RECYLE) {
        for (auto* place : TheStage().Root().GetAllActive<ItemClick>())
            if (place->TypePos == TypeMovePos::RECYCLE) return &place->node();
    } else if (rule == LEVEL_TYPE::NO_BURN) {
        for (auto* clock : TheStage().Root().GetAll<ClockManage>())
            if (clock->IsBurnt()) return clock->node().Parent();  // the pan
    }
    return nullptr;
}
}

void RuleMark::OnCreate() {
    const RuleKind* rule = Rule();
    if (rule) Get<Image>()->SetPicture(rule->picture);
    node().SetActive(rule);
    Subscribe(LevelEvent::RuleBroken, *this, [this](const LevelEventData&) { ShowBrokenRule(); });
}

void RuleMark::ShowBrokenRule() {
    const RuleKind* rule = Rule();
    if (!rule) return;
    // If the icon is still at the front from an earlier break, it must return first; otherwise its
    // place at the front would be saved as its place on the bar.
    Finish();
    const Node* culprit = FindCulprit(rule->type);
    savedBarState = {node().position, node().scale, node().layer, node().order};
    cond->holes.clear();  // cond is the spotlight
    if (culprit) cond->AddHole(*culprit);
    // Finish may have just begun the fade-out, which ends by hiding the spotlight.
    StopTweens(cond->node());
    cond->node().opacity = 1;
    cond->node().SetActive(true);
    AudioManage::MuteMusicAndLoops();
    AudioManage::PlayShowError();
    node().layer = Layer::Popup;
    node().order = 20;                                 // above the spotlight
    animation = Run(ShowAtFront(culprit ? 0.5f : 0));  // the spotlight falls on the culprit first
    NoteIsfinish->SetText(OnGetGoalDescription(rule->type));
}

Task RuleMark::ShowAtFront(float delay) {
    co_await RealSeconds(delay);
    Animate(node()).MoveToCanvas(FrontPosition).ScaleTo(savedBarState->scale * FrontScale).Over(0.7f).RealTime();
    co_await RealSeconds(0.7f);
    // Cancels the enlargement of the icon: 3 × 1/3 = 1.
    Animate(NoteIsfinish->node()).ScaleTo(1 / FrontScale).FadeTo(1).Over(0.3f).RealTime();
    // Includes the 0.3 seconds of fading in, so the full text stays for 1.5 seconds.
    co_await RealSeconds(1.8f);
    Animate(NoteIsfinish->node()).ScaleTo(0).FadeTo(0).Over(0.3f).RealTime();
    co_await RealSeconds(0.3f);
    Animate(node()).MoveTo(savedBarState->position).ScaleTo(savedBarState->scale).Over(0.7f).RealTime();
    co_await RealSeconds(0.7f);
    Finish();
}

void RuleMark::Finish() {
    // An empty savedBarState means that the icon is already on the bar, so repeated calls, such as
    // the one from OnDisable, do nothing.
    if (!savedBarState) return;
    animation.Stop();  // does no harm if the animation itself calls Finish at its end
    StopTweens(node());
    node().position = savedBarState->position;
    node().scale = savedBarState->scale;
    node().layer = savedBarState->layer;
    node().order = savedBarState->order;
    savedBarState.reset();
    if (NoteIsfinish) {
        StopTweens(NoteIsfinish->node());
        NoteIsfinish->node().scale = {0, 0};
    }
    if (!cond) return;
    // Captures the spotlight instead of `this`, because the fade goes on after Finish and may
    // outlast this component.
    auto hide = [spotlight = cond] { spotlight->node().SetActive(false); };
    // The spotlight takes as long to fade out as the background of the next screen to darken.
    constexpr float FadeSeconds = GameSupportUI::timeStart + GameSupportUI::timeFade;
    Animate(cond->node()).FadeAllTo(0).Over(FadeSeconds).RealTime().Then(hide);
}

void RuleMark::OnDisable() { Finish(); }

void RuleMark::Fields(FieldList& f) {
    f("NoteIsfinish", NoteIsfinish);
    f("cond", cond);
}
