#include "meta/SpinWheel.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numeric>
#include <string>
#include <utility>

#include "app/AudioManage.h"
#include "app/Boosters.h"
#include "app/Pay.h"
#include "platform/base/Random.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/sound/SoundSource.h"
#include "platform/widgets/Button.h"
#include "popups/Parts.h"
#include "popups/RewardPopup.h"
#include "popups/SetButtonEnabled.h"
#include "state/Common.h"
#include "state/FreeSpin.h"
#include "state/ImmortalHeart.h"

REGISTER_COMPONENT(SpinWheel);

namespace {
constexpr float SpinSeconds = 4, BulbAngle = 15, SlotAngle = 45;
constexpr int WinSound = 19;  // in LstSounds

struct Slot {
    float angle;          // the wheel's angle when it stops at this slot, after several full turns
    int Reward::*amount;  // the kind of reward; null for a booster
    int booster = 0;      // its number in BoosterTable.h
};
// Numbered from 0 here and in the scene, but from 1 in the balance tables (Common).
constexpr Slot Slots[]{{-2815, &Reward::gems}, {-2995, &Reward::gems},        {-2905, &Reward::coins},
                       {-3130, nullptr, 1},    {-3040, nullptr, 3},           {-2950, nullptr, 6},
                       {-2860, nullptr, 4},    {-3085, &Reward::heartMinutes}};

// The chance of each slot, relative to the sum of all.
std::array<int, std::size(Slots)> Odds() {
    std::array<int, std::size(Slots)> odds{};  // in percent
    for (size_t i = 1; i < odds.size(); ++i) odds[i] = Common.SpinPack[static_cast<int>(i) + 1];
    odds[0] = std::max(0, 100 - std::accumulate(odds.begin(), odds.end(), 0));  // what remains of 100 %
    // Boosters 1 (no burning) and 3 (double coins) can't be won until a tutorial has introduced them. The others
    // always can.
    for (size_t i = 0; i < odds.size(); ++i)
        if (int booster = Slots[i].booster; (booster == 1 || booster == 3) && !GetBooster(booster).IsIntroduced())
            odds[i] = 0;
    return odds;
}
}  // namespace

int SpinWheel::PickSlot() {
    const auto odds = Odds();
    int roll = TheRandom().Range(0, std::accumulate(odds.begin(), odds.end(), 0));
    for (size_t i = 0; i < odds.size(); ++i)
        if ((roll -= odds[i]) < 0) return static_cast<int>(i);
    return 0;
}

Reward SpinWheel::RewardOf(int slotIndex) {
    const Slot& slot = Slots[slotIndex];
    int amount = Common.SpinRewardPack[slotIndex + 1];
    Reward reward{.reason = "SPIN_WHEEL"};
    if (slot.amount) reward.*slot.amount = amount;
    else reward.boosters[slot.booster] = amount;
    // If a longer period of unlimited hearts is already running, the reward starts it again from the beginning.
    if (reward.heartMinutes) reward.heartMinutes = HeartMinutesToGrant(amount);
    return reward;
}

void SpinWheel::OnShow() {
    for (int slot = 0; slot < 7; ++slot)
        SetText(*this, "slot-" + std::to_string(slot) + "-text", Common.SpinRewardPack[slot + 1]);
    SetTextKey(*this, "slot-7-text", "Minutes", {std::to_string(Common.SpinRewardPack[8])});  // unlimited hearts
    ShowChances();
    UpdateButtons();
    Every(RealSeconds(1), "new day", [this] { UpdateButtons(); });  // brings another free spin
    // The ring of bulbs jumps back and forth between two angles, so the lights seem to blink.
    Every(RealSeconds(0.3f), "bulbs",
          [bulbs = Ref<Node>(Part(*this, "wheel-bulbs"))] { bulbs->rotation = BulbAngle - bulbs->rotation; });
}

// App stores and some countries demand that players see the chances before they pay for a random reward.
void SpinWheel::ShowChances() {
    const auto odds = Odds();
    const int total = std::accumulate(odds.begin(), odds.end(), 0);
    for (size_t slot = 0; slot < odds.size(); ++slot)
        SetText(*this, "slot-" + std::to_string(slot) + "-chance",
                std::to_string(std::lround(100.0 * odds[slot] / total)) + "%");
    for (size_t slot : {3, 4}) ShowPart(*this, "slot-" + std::to_string(slot) + "-lock", odds[slot] == 0);
}

void SpinWheel::UpdateButtons() {
    bool isFree = IsSpinFree();
    SetTextKey(*this, "spin-text", isFree ? "Spin2" : "Spin1");
    if (isFree) SetTextKey(*this, "text-BtnSpin", "BtnSpin");
    else SetText(*this, "text-BtnSpin", Common.SpinWheelCoins);
    ShowPicture(*this, "sign-spin", isFree ? "hub/parts/sign-spin" : "screens/parts/coin");
    SetButtonEnabled(Part(*this, "button-spin"), !isSpinning);
    if (isSpinning) ShrinkAway(Part(*this, "button-close"));
    else ShowPart(*this, "button-close", true);
    // The shop can't be opened from the wallet until the reward is shown.
    Part(*this, "mini-top-bar").Get<TouchGroup>()->ignoresTouch = isSpinning;
}

void SpinWheel::DoSpin() {
    // Once the reward has opened, a finger that went down while the wheel was still turning may be lifted.
    if (isSpinning || IsClosing() || TopPopup() != this) return;
    AudioManage::PlayButtonNormalClick();
    const bool isFree = IsSpinFree();
    Price price{.coins = isFree ? 0 : Common.SpinWheelCoins, .reason = "SPIN_WHEEL"};
    Pay(price, [self = Ref<SpinWheel>(this), isFree] {
        int slot = PickSlot();
        Reward reward = RewardOf(slot);
        PendingRewards pending;  // its destructor grants the reward if the popup has closed by now
        pending.Add(reward);
        // A player who is short of coins may accept the offer to pay gems after midnight, when a spin is free again.
        if (isFree) MarkFreeSpinUsed();
        if (!self || self->IsClosing()) return;
        self->pendingReward = std::move(pending);
        self->Run(self->PlaySpin(slot, reward));
    });
}

// The wheel as a round button: taps in the corners around it don't count as taps on the wheel.
class WheelButton : public Button {
    bool HitTest(Vec2 position) const override {
        const Rect area = node().Bounds();
        return (node().ToCanvas().Inverse() * position - area.Centre()).Length() <= area.size.x / 2;
    }
};
REGISTER_COMPONENT(WheelButton);

// The player has tapped the wheel itself, which never costs coins.
void SpinWheel::TurnByHand() {
    if (IsSpinFree()) DoSpin();
}

Task SpinWheel::PlaySpin(int slot, Reward reward) {
    isSpinning = true;
    UpdateButtons();
    AudioManage::MuteMusicAndLoops();
    Node& wheel = Part(*this, "wheel");
    wheel.Get<SoundSource>()->Play();
    wheel.rotation = std::fmod(wheel.rotation, 360.0f);
    Animate(wheel).TurnTo(Slots[slot].angle).Over(SpinSeconds).Ease(Ease::InOutSine).RealTime();
    co_await RealSeconds(SpinSeconds + 0.4f);
    AudioManage::PlaySound(SoundList::LstSounds, WinSound);
    isSpinning = false;
    RewardPopup::Open(reward, std::move(pendingReward)).onClosed = [] {
        AudioManage::PlayAllAudio();  // undoes MuteMusicAndLoops
    };
    UpdateButtons();
}

// If the game ends during a spin, the player gets the reward at the next start.
void SpinWheel::OnDestroy() { pendingReward.GrantAtNextStart(); }

// The pointer ticks at each line between two slots: it tilts, then falls back.
void SpinWheel::OnUpdate() {
    constexpr float FirstLineAngle = 2.5f;                // the line that reaches the pointer first
    constexpr float MaxPointerAngle = 8, FallAngle = 15;  // the pointer falls while the wheel turns by FallAngle
    const float turned = -Part(*this, "wheel").rotation;  // clockwise
    const float angleSinceTick = std::fmod(turned + SlotAngle - FirstLineAngle, SlotAngle);
    Part(*this, "wheel-pointer").rotation =
        isSpinning ? MaxPointerAngle * std::max(0.0f, 1 - angleSinceTick / FallAngle) : 0;

    // A blur covers the slots while they pass quickly. Their light and dark colours would flicker ten times a second,
    // which can trigger seizures in players with photosensitive epilepsy.
    constexpr float SharpSpeed = 3, BlurredSpeed = 8, MaxBlur = 0.9f;  // speeds in degrees per step
    const float speed = turned - std::exchange(lastTurned, turned);
    Part(*this, "wheel-blur").opacity =
        MaxBlur * std::clamp((speed - SharpSpeed) / (BlurredSpeed - SharpSpeed), 0.0f, 1.0f);
}

void SpinWheel::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("DoSpin", &SpinWheel::DoSpin);
    f.Action("TurnByHand", &SpinWheel::TurnByHand);
}
