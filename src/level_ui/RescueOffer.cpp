#include "level_ui/RescueOffer.h"

#include "app/AudioManage.h"
#include "app/MyFirebaseTracking.h"
#include "kitchen/ClockManage.h"
#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "level/HeartTimeLest.h"
#include "level/StatusObject.h"
#include "level_ui/RuleMark.h"
#include "platform/draw/Layers.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/storage/KeyValueStore.h"
#include "popups/Parts.h"
#include "popups/StrayTaps.h"
#include "state/Achievements.h"
#include "state/GameSetting.h"
#include "state/LevelRules.h"
#include "state/UserDataUtils.h"

REGISTER_COMPONENT(RescueOffer);

namespace {
constexpr int ExtraSeconds = 30, ExtraGuests = 3;
constexpr double ReadingSeconds = 2.5;  // in real time

struct RescueKind {
    int booster;
    const char* reason;                // why gems were spent, for the statistics
    const char *offer, *offerInStock;  // text keys
    int achievement;                   // counts the uses; 0: none does
    int ShiftSetting::*count;          // uses in this level, for the statistics
    bool ShiftSetting::*pending;       // the offer is open
    const char* tutorial = nullptr;    // key of the tutorial about the booster, if there is one
};
constexpr RescueKind Kinds[]{
    {8, "BUY_bstNMT", "nmt3", "nmt3", 8, &ShiftSetting::Count_NMT, &ShiftSetting::isNeedTimer},
    {7, "BUY_NMC", "nmc3", "nmc3", 7, &ShiftSetting::Count_NMC, &ShiftSetting::isNeedCus, "TutorialNMC"},
    {9, "BUY_bst2nd", "2nd5", "2nd1", 0, &ShiftSetting::Count_2nd, &ShiftSetting::isNeedBoostChance},
};
const RescueKind& KindOf(Rescue rescue) { return Kinds[static_cast<int>(rescue)]; }

// What one booster is likely to add to the goal, going by the average guest of this shift. The extra time
// brings in about as many guests as the other booster.
int ExpectedGain() {
    const int served = static_cast<int>(GameSetting.LstCusID.size());
    return served ? (ExtraGuests * GoalCount() + served - 1) / served : 0;
}

void ResetPans() {
    for (auto* clock : TheStage().Root().GetAll<ClockManage>()) clock->ResetUsingBoost();
}

int LossCode(Rescue rescue) {
    if (rescue != Rescue::SecondChance) return 1;
    return GameSetting.isItemFire ? 2 : GameSetting.isItemRecebin ? 3 : GameSetting.isHungry ? 4 : 0;
}
}

std::span<const std::string_view> NamesOf(Rescue) {
    static constexpr std::string_view names[]{"MoreTime", "MoreGuests", "SecondChance"};
    return names;
}

const Booster& RescueOffer::Kind() const { return GetBooster(KindOf(rescue).booster); }
BoosterOffer::Charge RescueOffer::Reason() const { return {KindOf(rescue).reason, ""}; }

void RescueOffer::OnShow() {
    for (const char* button : {"buy", "use"}) Part(*this, button).opacity = 0;
    DelayTaps(*this, {.minSeconds = 1, .maxSeconds = 2}, [this] {  // buttons appear once they can be tapped
        for (const char* button : {"buy", "use"})
            Animate(Part(*this, button)).FadeAllTo(1).Over(0.2f).RealTime();
    });
    AudioManage::MuteMusic();
    if (rescue == Rescue::SecondChance) {
        AudioManage::PalySoundOpen2nd();
        if (auto ruleMark = FindComponent<RuleMark>()) ruleMark->Finish();
    } else {
        AudioManage::PlayButtonClick();
    }
    GameSetting.*KindOf(rescue).pending = true;
    openedAt = TheStage().realTime;
    LightGoal(true);
    ShowStock();
    ShowReason();
}

bool RescueOffer::HasJustOpened() const { return TheStage().realTime - openedAt < ReadingSeconds; }

// Tells the player what happened, or how much is missing, before they pay.
void RescueOffer::ShowReason() {
    if (rescue != Rescue::SecondChance) {
        const int missing = GameSetting.GOAL - GoalCount();
        ShowPart(*this, "doubt", missing > ExpectedGain());
        const GoalKind* goal = Goal();
        if (!goal) return;
        SetTextKey(*this, "missing", goal->missingTextKey, {std::to_string(missing)});
        if (const int maxGain = IsTimed() ? 0 : ExtraGuests * goal->maxPerGuest; maxGain && missing > maxGain)
            SetTextKey(*this, "doubt", "OneWillNotDo", {std::to_string((missing + maxGain - 1) / maxGain)});
    } else if (auto* rule = Rule()) {
        ShowPicture(*this, "rule", rule->picture);
        SetTextKey(*this, "what-happened", rule->brokenTextKey);
    }
}

void RescueOffer::LightGoal(bool lit) const {
    Node* goal = TheStage().Find("top-bar/goal");
    if (!goal) return;
    goal->layer = lit ? Layer::Popup : Node::Inherit;
    goal->order = lit ? static_cast<int>(TheStage().steps) + 1 : Node::Inherit;
}

void RescueOffer::ShowStock() {
    int held = Kind().Held();
    ShowPrices();
    ShowPart(*this, "buy", held < 1);
    ShowPart(*this, "use", held > 0);
    SetText(*this, "stock", "x" + std::to_string(held));
    SetTextKey(*this, "offer-text", held > 0 ? KindOf(rescue).offerInStock : KindOf(rescue).offer);
}

void RescueOffer::OnClickUseBoostItem() {
    if (IsClosing() || Kind().Held() < 1) return;
    AudioManage::PlayButtonNormalClick();
    Storage().Batch([this] { MarkTutorialLearnt(), Use(); });
}

// A player who uses the booster unprompted no longer needs the tutorial about it. A running tutorial records its
// own end.
void RescueOffer::MarkTutorialLearnt() const {
    const char* tutorial = KindOf(rescue).tutorial;
    if (!tutorial || GameSetting.isInTutorial || Storage().HasKey(tutorial)) return;
    UserDataUtils::SetString(tutorial, "Ok");
    MyFirebaseTracking::CompleteTutorial(tutorial);
}

void RescueOffer::Use() {
    const RescueKind& kind = KindOf(rescue);
    Kind().Spend();
    GameSetting.*kind.pending = false;
    ++(GameSetting.*kind.count);
    if (kind.achievement) AddScoreAchiment(kind.achievement);
    HidePopup();
    SwallowSecondTap();  // it would hit the bin below the button
    AudioManage::PlayAllAudio();
    if (rescue == Rescue::SecondChance) Forgive();
    else GoOn();
}

void RescueOffer::GoOn() const {
    if (Forbids(LEVEL_TYPE::NO_RECYLE)) ResetPans();  // the player may not empty them
    if (auto level = GameManage::Instance()) level->GoOnAfterRescue(ExtraSeconds, ExtraGuests);
}

// Treats the rule as unbroken and repairs the damage: burnt pans are fresh again, hungry guests are patient.
void RescueOffer::Forgive() const {
    GameSetting.isUsedChanceBoost = true;
    bool burnt = GameSetting.isItemFire, hungry = GameSetting.isHungry;
    if (auto level = GameManage::Instance()) {
        level->ForgiveAll();
        if (level->CountCusTus >= GameSetting.Max_Cus) level->CountCusTus = 0;
    }
    if (burnt) ResetPans();
    if (hungry)
        for (auto& guest : std::vector(GameSetting.LstCustomerCreate))
            if (guest && guest->isOrder)
                guest->StatusObj->TimeLest->AddTimesBoost(GameSetting.TIME_CUS + GameData.OnGetDeltaTimeWait());
}

void RescueOffer::Quit() {
    if (IsClosing()) return;
    AudioManage::PlayButtonClose();
    GameSetting.*KindOf(rescue).pending = false;
    HidePopup();
    if (auto level = GameManage::Instance()) level->InitGameLose(LossCode(rescue));
}

void RescueOffer::Fields(FieldList& f) {
    f("rescue", rescue);
    BoosterOffer::Fields(f);
    f.Action("OnClickUseBoostItem", &RescueOffer::OnClickUseBoostItem);
    f.Action("Quit", &RescueOffer::Quit);
}
