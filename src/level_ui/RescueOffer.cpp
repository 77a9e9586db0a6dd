#include "level_ui/RescueOffer.h"

#include <algorithm>
#include <cmath>
#include <string>
#include <vector>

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
#include "state/StoredKeys.h"
#include "state/UserDataUtils.h"

REGISTER_COMPONENT(RescueOffer);

namespace {
constexpr int ExtraSeconds = 30, ExtraGuests = 3;
constexpr double MinReadingSeconds = 2.5;  // in real time
constexpr const char* Buttons[]{"buy", "use", "button-close"};

struct RescueKind {
    int booster;                     // its number
    const char* reason;              // why gems were spent, for the analytics
    const char* buyTextKey;          // if the player has no such booster
    const char* useTextKey;          // if the player has one
    int achievement;                 // counts the uses; 0: none
    int ShiftSetting::*useCount;     // in this level, for the analytics
    bool ShiftSetting::*isOpen;      // true while the offer is open
    const char* tutorial = nullptr;  // the tutorial about this booster, if there is one
};
constexpr RescueKind Kinds[]{
    // In the order of Rescue. In names, NMT stands for more time and NMC for more guests.
    {8, "BUY_bstNMT", "nmt3", "nmt3", 8, &ShiftSetting::Count_NMT, &ShiftSetting::isNeedTimer},
    {7, "BUY_NMC", "nmc3", "nmc3", 7, &ShiftSetting::Count_NMC, &ShiftSetting::isNeedCus, MoreGuestsTutorialKey},
    {9, "BUY_bst2nd", "2nd5", "2nd1", 0, &ShiftSetting::Count_2nd, &ShiftSetting::isNeedBoostChance},
};
const RescueKind& KindOf(Rescue rescue) { return Kinds[static_cast<int>(rescue)]; }

// How much one booster will probably add to the goal, judging by the average guest of this level.
int ExpectedGain() {
    constexpr float GuestsInExtraTime = 2.5f;  // the average that simulated players serve in 30 seconds
    const float guests = IsTimed() ? GuestsInExtraTime : ExtraGuests;
    const auto served = static_cast<float>(GameSetting.LstCusID.size());
    return served > 0 ? static_cast<int>(std::ceil(guests * static_cast<float>(GoalProgress()) / served)) : 0;
}

// The most that the booster for extra guests can add to the goal; 0: unknown. They have the level's first orders.
int MaxGain() {
    if (!HasGoal(LEVEL_TYPE::DISH)) return HasGoal(LEVEL_TYPE::LIKE) ? ExtraGuests : 0;
    int dishCount = 0;
    for (auto& [row, order] : GameSetting._infoCusLevel)
        for (int dish : {order.IDFood1, order.IDFood2, order.IDFood3})
            dishCount += row < ExtraGuests && dish != 0;
    return dishCount;
}

// With a time limit: whether the time is almost up. Otherwise: whether the player would miss the goal even if they served
// everybody who is here or still to come, or false if the goal is coins.
bool IsGoalOutOfReach(const GameManage& level) {
    if (IsTimed()) return GameSetting.SecondsLeft() <= GameManage::LastSeconds;
    if (CheckTypeLevel()) return false;
    int maxProgress = GoalProgress();
    auto serve = [&](int dishes) { maxProgress += HasGoal(LEVEL_TYPE::DISH) ? dishes : std::min(dishes, 1); };
    for (auto& guest : GameSetting.LstCustomerCreate)
        if (guest && !guest->IsSecondGuest() && !guest->isHungry)
            serve(static_cast<int>(guest->ProductID.size()));
    for (auto& [row, order] : GameSetting._infoCusLevel)
        if (row >= level.CountCusTus && row < level.CountCusTus + level.CusNum_Level)
            serve((order.IDFood1 != 0) + (order.IDFood2 != 0) + (order.IDFood3 != 0));
    return maxProgress < GameSetting.GOAL;
}

// Makes the food in all pans freshly cooked, even if it was raw or burnt.
void ResetPans() {
    for (auto* clock : TheStage().Root().GetAll<ClockManage>()) clock->ResetUsingBoost();
}

// Why the level was lost, for the analytics: 1 goal missed, 2 food burnt, 3 food thrown away, 4 a guest left
// unserved. If several of these happened, returns the lowest number, whichever rule was broken.
int LossCode(Rescue rescue) {
    if (rescue != Rescue::SecondChance) return 1;
    return GameSetting.isItemFire ? 2 : GameSetting.isItemRecebin ? 3 : GameSetting.isHungry ? 4 : 0;
}
}

std::span<const std::string_view> NamesOf(Rescue) {
    static constexpr std::string_view names[]{"MoreTime", "MoreGuests", "SecondChance"};
    return names;
}

const Booster& RescueOffer::OfferedBooster() const { return GetBooster(KindOf(rescue).booster); }
BoosterOffer::PurchaseReason RescueOffer::AnalyticsReason() const { return {KindOf(rescue).reason, ""}; }

void RescueOffer::OnShow() {
    for (const char* button : Buttons) Part(*this, button).opacity = 0;
    DelayTaps(*this, {.minSeconds = 1, .maxSeconds = 2}, [this] {  // the buttons appear once they react to taps
        for (const char* button : Buttons) Animate(Part(*this, button)).FadeAllTo(1).Over(0.2f).RealTime();
    });
    AudioManage::MuteMusicAndLoops();
    if (rescue == Rescue::SecondChance) {
        AudioManage::PalySoundOpen2nd();
        if (auto ruleMark = FindComponent<RuleMark>()) ruleMark->Finish();
    } else {
        AudioManage::PlayButtonClick();
    }
    GameSetting.*KindOf(rescue).isOpen = true;
    openedAt = TheStage().realTime;
    HighlightGoal(true);
    ShowButtons();
    ExplainLoss();
}

bool RescueOffer::HasJustOpened() const { return TheStage().realTime - openedAt < MinReadingSeconds; }

void RescueOffer::OnUncovered() {
    openedAt = TheStage().realTime;  // the player may still be pressing Esc to close the popup that was on top
    ShowButtons();
}

// If one booster probably won't be enough to reach the goal, this also warns the player before they pay.
void RescueOffer::ExplainLoss() {
    if (rescue != Rescue::SecondChance) {
        const int missing = GameSetting.GOAL - GoalProgress();
        // In a timed level, the booster adds time, which has no such limit.
        const int maxGain = IsTimed() ? 0 : MaxGain();
        const bool isOneTooFew = maxGain && missing > maxGain;
        ShowPart(*this, "doubt", isOneTooFew || missing > ExpectedGain());
        if (isOneTooFew)
            SetTextKey(*this, "doubt", "OneWillNotDo", {std::to_string((missing + maxGain - 1) / maxGain)});
        if (Goal()) SetTextKey(*this, "missing", Goal()->missingTextKey, {std::to_string(missing)});
    } else if (auto* rule = Rule()) {
        ShowPicture(*this, "rule", rule->picture);
        SetTextKey(*this, "what-happened", rule->brokenTextKey);
        // If the goal is then missed, the offer of more guests or more time follows.
        auto level = GameManage::Instance();
        ShowPart(*this, "doubt",
                 level && !IsGoalReached() && (level->AreAllGuestsDone() || IsGoalOutOfReach(*level)));
        if (IsTimed()) SetTextKey(*this, "doubt", "OneMayNotDo");  // the drawing's text is about more guests
    }
}

// Draws the goal of the top bar above the dark background of this screen. Popups are ordered by the time when
// they opened, in simulation steps.
void RescueOffer::HighlightGoal(bool isHighlighted) const {
    Node* goal = TheStage().Find("top-bar/goal");
    if (!goal) return;
    goal->layer = isHighlighted ? Layer::Popup : Node::Inherit;
    goal->order = isHighlighted ? static_cast<int>(TheStage().stepCount) + 1 : Node::Inherit;
}

void RescueOffer::ShowButtons() {
    int count = OfferedBooster().Count();
    ShowPrices();
    ShowPart(*this, "buy", count < 1);
    ShowPart(*this, "use", count > 0);
    SetText(*this, "stock", "x" + std::to_string(count));
    SetTextKey(*this, "offer-text", count > 0 ? KindOf(rescue).useTextKey : KindOf(rescue).buyTextKey);
}

void RescueOffer::OnClickUseBoostItem() {
    if (IsClosing() || OfferedBooster().Count() < 1) return;
    AudioManage::PlayButtonNormalClick();
    Storage().Batch([this] {
        MarkTutorialFinished();
        UseBooster();
    });
}

// A player who uses the booster without help doesn't need its tutorial any more. A tutorial that is running
// marks itself as finished.
void RescueOffer::MarkTutorialFinished() const {
    const char* tutorial = KindOf(rescue).tutorial;
    if (!tutorial || GameSetting.isInTutorial || Storage().HasKey(tutorial)) return;
    UserDataUtils::SetString(tutorial, "Ok");
    MyFirebaseTracking::CompleteTutorial(tutorial);
}

void RescueOffer::UseBooster() {
    const RescueKind& kind = KindOf(rescue);
    OfferedBooster().UseOne();
    GameSetting.*kind.isOpen = false;
    ++(GameSetting.*kind.useCount);
    if (kind.achievement) AddScoreAchiment(kind.achievement);
    HidePopup();
    SwallowSecondTap();  // the second tap of a double tap could hit the bin below the button
    AudioManage::PlayAllAudio();
    if (rescue == Rescue::SecondChance) RepairBrokenRule();
    else ExtendLevel();
}

void RescueOffer::ExtendLevel() const {
    // If the bin is forbidden, burnt food would block the pans. If nothing may burn, food that was left over at the
    // end could burn before the player reaches it.
    if (HasRule(LEVEL_TYPE::NO_RECYLE) || HasRule(LEVEL_TYPE::NO_BURN)) ResetPans();
    if (auto level = GameManage::Instance()) level->ContinueAfterRescue(ExtraSeconds, ExtraGuests);
}

// Treats the rule as unbroken and undoes the damage: burnt food is fresh again. If a guest left, the others have
// their patience back.
void RescueOffer::RepairBrokenRule() const {
    GameSetting.isUsedChanceBoost = true;  // if a rule is broken again, the level is lost without an offer
    bool isFoodBurnt = GameSetting.isItemFire, didGuestLeave = GameSetting.isHungry;
    if (auto level = GameManage::Instance()) {
        level->ForgiveBrokenRule();
        // If the level's table of orders is used up, the next guest gets the first order again.
        if (level->CountCusTus >= GameSetting.Max_Cus) level->CountCusTus = 0;
    }
    if (isFoodBurnt) ResetPans();
    if (didGuestLeave)
        for (auto& guest : std::vector(GameSetting.LstCustomerCreate))  // isOrder: the guest is at their place
            if (guest && guest->isOrder)
                guest->StatusObj->TimeLest->AddTimesBoost(GameSetting.TIME_CUS + GameData.OnGetDeltaTimeWait());
}

void RescueOffer::Quit() {
    if (IsClosing()) return;
    AudioManage::PlayButtonClose();
    GameSetting.*KindOf(rescue).isOpen = false;
    HidePopup();
    if (auto level = GameManage::Instance()) level->InitGameLose(LossCode(rescue));
}

void RescueOffer::Fields(FieldList& f) {
    f("rescue", rescue);
    BoosterOffer::Fields(f);
    f.Action("OnClickUseBoostItem", &RescueOffer::OnClickUseBoostItem);
    f.Action("Quit", &RescueOffer::Quit);
}
