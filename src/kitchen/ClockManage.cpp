#include "kitchen/ClockManage.h"

#include "app/AudioManage.h"
#include "kitchen/SoundLoops.h"
#include "kitchen/Station.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Image.h"
#include "state/GameSetting.h"
#include "state/Items.h"
#include "state/LevelEvents.h"

REGISTER_COMPONENT(ClockManage);

static constexpr float PoursInLesson = 0.5f;  // nobody learns by waiting for juice

void ClockManage::Fields(FieldList& f) {
    f("product", product);
    f("burns", burns);
    f("soundGroup", soundGroup);
    f("kind", kind);
    f("ring", ring);
}

void ClockManage::OnCreate() {
    station = node().GetInParents<Station>();
    if (!ring)
        if (Node* found = node().Find("ring")) ring = found->Get<Image>();
}

void ClockManage::Begin() {
    node().SetActive(false);  // a running one begins anew
    node().SetActive(true);
}

void ClockManage::SetTimes() {
    constexpr float Least = 0.1f;  // a gap in the tables must not burn food at once
    TimeCook = std::max(Least, CookTime(product));
    TimeBurnt = burns ? std::max(Least, BurnTime(product)) : 1e9f;
}

void ClockManage::OnEnable() {
    isOpenClock = isNull = true;
    isComplete = isDone = warned = false;
    time = 0;
    SetTimes();
    Dial(0, "level/parts/clock-fill");
    SoundLoops::Update();
    if (burns && station) station->Show(Station::Look::Working);
    node().scale = {0, 0};
    Animate(node()).ScaleTo(1.08f).Over(0.1f).Next().ScaleTo(1).Over(0.1f);
}

void ClockManage::OnDisable() {
    isOpenClock = false;
    StopTweens(node());
    SoundLoops::Update();
}

void ClockManage::Dial(float part, const char* fill) {
    if (!ring) return;
    ring->Show(fill);
    ring->fill = Fill::Clockwise;
    ring->amount = std::clamp(part, 0.0f, 1.0f);
}

void ClockManage::OnUpdate() {
    if (!GameSetting.isStartGame || GameSetting.isOnPause || GameSetting.isNeedTimer) return;
    if (!burns && GameSetting.isInLesson) TimeCook = std::min(TimeCook, PoursInLesson);
    time += TheStage().GameStep();
    if (time < TimeCook) return Dial(time / TimeCook, "level/parts/clock-fill");
    if (!isComplete) return Cooked();  // always seen done before it can burn
    float burnt = (time - TimeCook) / TimeBurnt;
    if (burnt >= 1) return BurntUp();
    Dial(burnt, warned ? "ui/clock-burning" : "level/parts/clock-fill");
    if (burnt < 0.75f || std::exchange(warned, true)) return;
    if (station) station->Show(Station::Look::Burning);
    Animate(node()).ScaleTo(1.12f).Over(0.12f).Loop(Forever, LoopKind::BackAndForth);
}

void ClockManage::Cooked() {
    isComplete = true;
    time = TimeCook;
    SoundLoops::Update();
    if (burns && station) station->Show(Station::Look::Done);
    AudioManage::PlayCooked(burns);
    Animate(node()).ScaleTo(0.5f).Over(0.08f).Next().ScaleTo(1.1f).Over(0.15f).Next().ScaleTo(1).Over(0.15f);
    if (!burns || GameSetting.isNofire || GameSetting.isInLesson)
        node().SetActive(false);  // stays cooked, never burns
    if (onCooked) onCooked();
    if (kind >= 0) Tell(LevelEvent::FoodCooked, {.detail = kind});
}

void ClockManage::BurntUp() {
    isComplete = false;
    isDone = true;
    GameSetting.isItemFire = true;
    if (station) station->Show(Station::Look::Burnt);
    AudioManage::PlayBurnt();
    node().SetActive(false);
    if (kind >= 0) Tell(LevelEvent::FoodBurnt, {.detail = kind});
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

// What burnt is fresh again, and what was about to burn begins to burn anew.
void ClockManage::ResetUsingBoost() {
    bool waitsSafely = isComplete && !isOpenClock;  // food that never burns
    if (!burns || !isNull || waitsSafely) return;
    if (isDone) Begin();
    time = TimeCook;
    isComplete = warned = false;
    StopTweens(node());
    node().scale = {1, 1};
}
