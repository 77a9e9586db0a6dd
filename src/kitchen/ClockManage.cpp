#include "kitchen/ClockManage.h"

#include <algorithm>
#include <utility>

#include "app/AudioManage.h"
#include "kitchen/ItemClick.h"
#include "kitchen/SoundLoops.h"
#include "kitchen/Station.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/ProgressBar.h"
#include "popups/Parts.h"
#include "state/GameSetting.h"
#include "state/Items.h"
#include "state/LevelEvents.h"
#include "state/LevelRules.h"
#include "ui_fx/ScaleAnimation.h"

REGISTER_COMPONENT(ClockManage);

namespace {
constexpr float TutorialPourSeconds = 0.5f;  // a tutorial doesn't make the player wait for machines

const char* CookingDial() { return GameSetting.QuickPans() ? "cooking-quick" : "cooking"; }

// The tick mark shows that the food is cooked. It springs in, then pulsates with short pauses until the food is
// taken or about to burn.
void AnimateTickMark(Node& tickMark) {
    StopTweens(tickMark);
    tickMark.scale = {0.2f, 0.2f};
    Animate(tickMark).ScaleTo(1).Over(0.35f).Ease(Ease::OutBack);
    Tween pulse = Animate(tickMark).ScaleTo(1.18f).Delay(1.2f).Over(0.12f);
    pulse.Next().ScaleTo(1).Over(0.25f).Ease(Ease::OutBack).Next().ScaleTo(1).Over(1).Loop(Forever);
}
}

void ClockManage::Fields(FieldList& f) {
    f("item", item);
    f("burns", burns);
    f("soundGroup", soundGroup);
    f("kind", eventKind);
}

void ClockManage::OnCreate() {
    minTouchSize = {46, 46};
    station = node().GetInParents<Station>();
    if (!item && station) item = station->item;
}

void ClockManage::OnTapped(const Pointer& pointer) {
    if (auto* place = node().GetInParents<ItemClick>()) place->OnTapped(pointer);
}

void ClockManage::Begin() {
    node().SetActive(false);  // so that OnEnable also restarts a running clock
    node().SetActive(true);
}

void ClockManage::SetTimes() {
    constexpr float MinSeconds = 0.1f;  // a missing table entry gives 0, and OnUpdate divides by these times
    constexpr float Never = 1e9f;
    TimeCook = std::max(MinSeconds, CookSeconds(item));
    TimeBurnt = burns ? std::max(MinSeconds, BurnSeconds(item)) : Never;
}

void ClockManage::OnEnable() {
    isOpenClock = isNull = true;                // isNull means in use
    isComplete = isDone = isFireShown = false;  // isComplete means cooked, isDone burnt
    time = 0;
    SetTimes();
    ShowDial(CookingDial(), 0);
    SoundLoops::PlayStartSound(soundGroup);
    SoundLoops::Update();
    if (station) station->Show(Station::Look::Working);
    node().scale = {0, 0};
    // Not with a plain tween: a tap on the station calls Pop(), which would then take the clock's size at that moment
    // for its full size.
    static constexpr ScaleStep appearing[]{{{1.08f, 1.08f}, 0.1f}, {{1, 1}, 0.1f}};
    PlayScaleAnimation(node(), {1, 1}, {appearing, Ease::OutQuad, Clock::Game});
}

void ClockManage::OnDisable() {
    isOpenClock = false;
    StopTweens(node());
    SoundLoops::Update();
}

Node& ClockManage::ShowOnlyChild(std::string_view name) {
    for (Node* child : node().Children()) child->SetActive(child->name == name);
    return Part(*this, name);
}

void ClockManage::ShowDial(std::string_view name, float fraction) {
    ShowOnlyChild(name).Get<ProgressBar>()->SetValue(fraction);
}

void ClockManage::OnUpdate() {
    if (!isOpenClock || !GameSetting.isStartGame || AreStationsStopped()) return;
    if (!burns && GameSetting.isInTutorial) TimeCook = std::min(TimeCook, TutorialPourSeconds);
    time += TheStage().GameStep();
    if (time < TimeCook) return ShowDial(CookingDial(), time / TimeCook);
    if (!isComplete) return FinishCooking();
    constexpr float LastQuarter = 0.75f;  // of the time until the food burns
    float burnProgress = (time - TimeCook) / TimeBurnt;
    if (burnProgress >= 1) return BurnFood();
    ShowDial(burnProgress < LastQuarter ? "ready" : "burning", burnProgress);
    if (burnProgress < LastQuarter || std::exchange(isFireShown, true)) return;
    if (station) station->Show(Station::Look::AboutToBurn);
    Animate(node()).ScaleTo(1.16f).Over(0.12f).Loop(Forever, LoopKind::BackAndForth);
}

void ClockManage::FinishCooking() {
    isComplete = true;
    time = TimeCook;
    isOpenClock = burns && !GameSetting.isNofire && !GameSetting.isInTutorial;  // if false, this food never burns
    SoundLoops::Update();
    if (station) station->Show(Station::Look::Done);
    SoundLoops::PlayDoneSound(soundGroup);
    if (onCooked) {  // no tick mark: the machine's full cups are visible
        isNull = false;
        node().SetActive(false);
        onCooked();
    } else {
        ShowDial("ready", 0);
        AnimateTickMark(Part(*this, "ready"));
    }
    Emit(LevelEvent::FoodCooked, {.detail = eventKind, .canBurn = burns});
}

void ClockManage::BurnFood() {
    isComplete = false;
    isDone = true;
    burntAt = TheStage().realTime;
    GameSetting.isItemFire = true;  // breaks the rule against burnt food, if the level has it
    if (station) station->Show(Station::Look::Burnt);
    AudioManage::PlayBurnt();
    node().SetActive(false);
    Emit(LevelEvent::FoodBurnt, {.detail = eventKind});
}

void ClockManage::GetFood() {
    isComplete = isDone = isNull = false;
    node().SetActive(false);
    if (station) station->Show(Station::Look::Idle);
}

void ClockManage::OnUsingBoostCookfast() {
    if (isComplete || !isOpenClock) return;
    TimeCook = GameSetting.TimeBoostCook;
    time = std::min(time, TimeCook);
}

// Called when a booster rescues a lost level. Food in a pan becomes freshly cooked, even if it was raw or burnt.
void ClockManage::ResetUsingBoost() {
    const bool cannotBurn = !burns || (isComplete && !isOpenClock);
    if (IsFree() || cannotBurn) return;
    if (isDone) Begin();
    time = TimeCook;  // so that the next update finishes the cooking
    isComplete = isFireShown = false;
    StopTweens(node());
    node().scale = {1, 1};
}
