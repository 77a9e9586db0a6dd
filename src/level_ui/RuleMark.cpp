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
constexpr Vec2 FrontPlace{0, 90};
constexpr float FrontScale = 3;

// Where the rule was broken: the bin, or the first burnt pan.
const Node* Culprit(LEVEL_TYPE rule) {
    if (rule == LEVEL_TYPE::NO_RECYLE) {
        for (auto* place : TheStage().Root().GetAll<ItemClick>(false))
            if (place->TypePos == TypeMovePos::RECYCLE) return &place->node();
    } else if (rule == LEVEL_TYPE::NO_BURN) {
        for (auto* clock : TheStage().Root().GetAll<ClockManage>())
            if (clock->IsBurnt()) return clock->node().Parent();
    }
    return nullptr;
}
}

void RuleMark::OnCreate() {
    const RuleKind* rule = Rule();
    if (rule) Get<Image>()->Show(rule->picture);
    node().SetActive(rule);
    Subscribe(LevelEvent::RuleBroken, *this, [this](const LevelEventData&) { Break(); });
}

void RuleMark::Break() {
    const RuleKind* rule = Rule();
    if (!rule) return;
    Finish();
    const Node* place = Culprit(rule->type);
    home = {node().position, node().scale, node().layer, node().order};
    cond->holes.clear();
    if (place) cond->Light(*place);
    StopTweens(cond->node());
    cond->node().opacity = 1;
    cond->node().SetActive(true);
    AudioManage::MuteMusic();
    AudioManage::PlayShowError();
    node().layer = Layer::Popup;
    node().order = 20;  // above the veil
    show = Run(ComeForward(place ? 0.5f : 0));
    NoteIsfinish->SetText(OnGetGoalDescription(rule->type));
}

Task RuleMark::ComeForward(float delay) {
    co_await RealSeconds(delay);
    Animate(node()).MoveToCanvas(FrontPlace).ScaleTo(home->scale * FrontScale).Over(0.7f).RealTime();
    co_await RealSeconds(0.7f);
    Animate(NoteIsfinish->node()).ScaleTo(1 / FrontScale).FadeTo(1).Over(0.3f).RealTime();
    co_await RealSeconds(1.8f);
    Animate(NoteIsfinish->node()).ScaleTo(0).FadeTo(0).Over(0.3f).RealTime();
    co_await RealSeconds(0.3f);
    Animate(node()).MoveTo(home->position).ScaleTo(home->scale).Over(0.7f).RealTime();
    co_await RealSeconds(0.7f);
    Finish();
}

void RuleMark::Finish() {
    if (!home) return;
    show.Stop();
    StopTweens(node());
    node().position = home->position, node().scale = home->scale;
    node().layer = home->layer, node().order = home->order;
    home.reset();
    if (NoteIsfinish) StopTweens(NoteIsfinish->node()), NoteIsfinish->node().scale = {};
    if (!cond) return;
    auto hide = [light = cond] { light->node().SetActive(false); };
    constexpr float SecondsToNextVeil = GameSupportUI::timeStart + GameSupportUI::timeFade;
    Animate(cond->node()).FadeAllTo(0).Over(SecondsToNextVeil).RealTime().Then(hide);
}

void RuleMark::OnDisable() { Finish(); }

void RuleMark::Fields(FieldList& f) {
    f("NoteIsfinish", NoteIsfinish);
    f("cond", cond);
}
