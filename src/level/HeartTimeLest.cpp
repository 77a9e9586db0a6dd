#include "level/HeartTimeLest.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <utility>

#include "app/AudioManage.h"
#include "level/CustomerObject.h"
#include "level/StatusObject.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Image.h"
#include "state/GameData.h"
#include "state/GameSetting.h"
#include "state/LevelEvents.h"
#include "state/LevelRules.h"
#include "ui_fx/EffectController.h"

REGISTER_COMPONENT(HeartTimeLest);

static constexpr float HeartOffset = 12, BarBorder = 3, MinFillHeight = 9;

// For the heart and the icons beside the bar.
static void Show(Node& icon) {
    StopTweens(icon);  // it may still be fading out
    icon.opacity = 1;
    icon.SetActive(true);
}
static void FadeOut(Node& icon) {
    Animate(icon).FadeAllTo(0).Over(0.2f).Then([&icon] { icon.SetActive(false); });
}

void HeartTimeLest::Fields(FieldList& f) {
    f("bar", bar);
    f("filling", fill);
    f("_heart", _heart);
    f("creamImg", creamImg);
    f("patinceImg", patinceImg);
}

StatusObject& HeartTimeLest::Bubble() const { return *node().GetInParents<StatusObject>(); }
CustomerObject& HeartTimeLest::Guest() const { return *Bubble().ObjCustomer; }

void HeartTimeLest::Begin(Vec2 position, float newHeight) {
    height = newHeight;
    node().position = position;
    bar->size.y = height;
    stage = PatienceStage::Red;  // any other stage than green, because Enter ignores the current one
    Enter(PatienceStage::Green);
    isFullTimes = false;
    ResetTime();
    // The heart is beside the middle of the bar: when patience falls below it, the like is lost.
    _heart->position = {std::copysign(HeartOffset, position.x), 0};
    if (HasGoal(LEVEL_TYPE::LIKE)) Show(*_heart);
}

void HeartTimeLest::ResetTime() {
    // OnGetDeltaTimeWait: some of the chef's outfits make guests more patient.
    times = timeTemp = std::max(1.0f, GameSetting.TIME_CUS + GameData.OnGetDeltaTimeWait());
    UpdateFill();
}

void HeartTimeLest::UpdateFill() {
    float fraction = std::clamp(timeTemp / times, 0.0f, 1.0f);
    fill->size.y = std::max(MinFillHeight, (height - 2 * BarBorder) * fraction);
    fill->position.y = -height / 2 + BarBorder;
    fill->SetActive(fraction > 0.01f);
}

void HeartTimeLest::OnUpdate() {
    CustomerObject& guest = Guest();
    const bool isPaused = GameSetting.isInTutorial || AreStationsStopped();
    if (guest.isServe || isPaused || isCupcakeAnimationRunning) return;
    timeTemp -= TheStage().GameStep();
    UpdateFill();
    float fraction = timeTemp / times;
    PatienceStage newStage = fraction >= 0.5f    ? PatienceStage::Green
                             : fraction >= 0.25f ? PatienceStage::Yellow
                                                 : PatienceStage::Red;
    if (newStage != stage) return Enter(newStage);
    if (fraction > 0 || isFullTimes) return;
    const bool guestsNeverLeave = GameSetting.IDWorldMap == 1 && GameSetting.RankLevel == 1 &&
                                  GameSetting.Num_Levels <= 4;  // the first levels
    if (guestsNeverLeave) {
        isFullTimes = true;
        guest.isAngry = false;
        guest.isResigned = true;
        guest.PlayMood(0);
        Bubble().SetUrgent(false);
    } else {
        guest.ExitTimeLest();
    }
}

void HeartTimeLest::Enter(PatienceStage next) {
    if (std::exchange(stage, next) == next) return;
    static constexpr const char* pictures[]{"level/parts/patience-fill-green",
                                            "level/parts/patience-fill-yellow",
                                            "level/parts/patience-fill-red"};
    fill->Get<Image>()->SetPicture(pictures[static_cast<int>(stage)]);
    Bubble().SetUrgent(stage == PatienceStage::Red);
    CustomerObject& guest = Guest();
    guest.isSad = stage == PatienceStage::Yellow;
    guest.isAngry = stage == PatienceStage::Red;
    guest.isResigned = false;
    if (stage == PatienceStage::Yellow) {
        guest.GivesNoLike() = true;
        HideHeart();
    }
    guest.PlayMood(std::exchange(delaysNextMood, false) ? 1.0f : 0.0f);
}

void HeartTimeLest::HideHeart() { FadeOut(*_heart); }

void HeartTimeLest::AddTimes(float seconds) {
    if (timeTemp <= 0) return;
    delaysNextMood = true;
    timeTemp = std::min(times, timeTemp + seconds);
    Emit(LevelEvent::PatienceRefilled);
    UpdateFill();
}

void HeartTimeLest::AddTimesBoost(float seconds) {
    timeTemp = std::min(times, std::max(0.0f, timeTemp) + seconds);
    UpdateFill();
    GiveLikeBack();
}

void HeartTimeLest::GiveLikeBack() {
    CustomerObject& guest = Guest();
    guest.isSad = guest.isAngry = guest.GivesNoLike() = false;
    if (HasGoal(LEVEL_TYPE::LIKE)) Show(*_heart);
}

void HeartTimeLest::BeginRefill() {
    isCupcakeAnimationRunning = true;  // also for the patience booster
    GiveLikeBack();
}

void HeartTimeLest::AddTimesBoostPatience() { Run(Refill(patinceImg, 0, 0.8f)); }

void HeartTimeLest::runCupcakeAnimation() {
    AudioManage::PlayPatienceRefill();
    Run(Refill(creamImg, 1.2f, 0.4f));  // as large as the cupcake that has just landed there
    After(1, "show thanks", [this] {
        // A cupcake doesn't earn a like. If likes are the level's goal, a heart would look as if it did.
        const auto effect = HasGoal(LEVEL_TYPE::LIKE) ? EffectName::EffectNotes : EffectName::EffectHeart;
        EffectController::RunEffectTransForm(node().CanvasPosition() - Vec2{0, 60}, effect);
    });
}

Vec2 HeartTimeLest::FillingEdge() const {
    return {0, -height / 2 + height * std::clamp(timeTemp / times, 0.0f, 1.0f)};
}

// The icon appears at the upper edge of the bar's filling, and rises with it to the top.
Task HeartTimeLest::Refill(Ref<Node> icon, float initialScale, float riseSeconds) {
    Show(*icon);
    icon->position = FillingEdge();
    icon->scale = {initialScale, initialScale};
    Tween swell = Animate(*icon).ScaleTo(1.6f).Over(0.2f).Ease(Ease::OutBack);
    swell.Next().ScaleTo(0.9f).Over(0.2f).Next().ScaleTo(1.2f).Over(0.2f);
    co_await Seconds(0.6f);
    Animate(*icon).MoveToY(height / 2).Over(riseSeconds);
    std::function<void(float)> setPatience = [this](float seconds) {
        timeTemp = seconds;
        UpdateFill();
    };
    Animate(node()).Value(std::max(0.0f, timeTemp), times, setPatience).Over(riseSeconds);
    co_await Seconds(riseSeconds);
    FadeOut(*icon);
    isCupcakeAnimationRunning = false;
    ResetTime();
    Enter(PatienceStage::Green);  // here, because OnUpdate doesn't do it during a tutorial
}

// For tutorials that need an impatient guest: leaves a quarter of the patience.
void HeartTimeLest::SetTimeCupcake() {
    ResetTime();
    timeTemp = times / 4;
    Enter(PatienceStage::Red);  // not yellow, because the bar is about to fall below a quarter
    UpdateFill();
    HideHeart();
}

CustomerObject* LeastPatientGuest() {
    CustomerObject* leastPatient = nullptr;
    for (auto& guest : GameSetting.LstCustomerCreate) {
        // The second guest at a table for two shares the first one's patience.
        if (!guest || !guest->isOrder || guest->isServe || guest->IsSecondGuest()) continue;
        float patience = guest->StatusObj->TimeLest->timeTemp;
        if (!leastPatient || patience < leastPatient->StatusObj->TimeLest->timeTemp)
            leastPatient = guest.Get();
    }
    return leastPatient;
}
