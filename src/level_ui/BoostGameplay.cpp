#include "level_ui/BoostGameplay.h"

#include <string>
#include <utility>
#include <vector>

#include "app/AudioManage.h"
#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "level/HeartTimeLest.h"
#include "level/LevelState.h"
#include "level/StatusObject.h"
#include "level_ui/InfoGamePlay.h"
#include "level_ui/UIBoostInfo.h"
#include "platform/draw/Layers.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Image.h"
#include "popups/Parts.h"
#include "state/GameSetting.h"
#include "state/NotificationCenter.h"

REGISTER_COMPONENT(BoostGameplay);

namespace {
constexpr int Speed = 1, Patience = 2;    // the slots of these boosters; fast cooking has slot 3
constexpr int IntroducingRestaurant = 2;  // players first meet these boosters there
constexpr float SmileSeconds = 0.8f, RefillSoundDelay = 1.3f;
constexpr float RefillSeconds = 2.2f;  // from the tap on patience until the guests' bars are full

std::string SlotName(int slot, const char* suffix = "") { return "booster-" + std::to_string(slot) + suffix; }
}

const Booster& BoostGameplay::BoosterInSlot(int slot) { return GetBooster(BoosterNumbers[slot]); }

void BoostGameplay::OnCreate() {
    ResetNumBoost();
    NotificationCenter.AddObserver(*this, "BoostersChanged", [this](const Json&) { ResetNumBoost(); });
}

void BoostGameplay::ResetNumBoost() {
    for (int slot = 1; slot <= SlotCount; ++slot) Show(slot);
}

bool BoostGameplay::IsLocked(int slot) const {
    return BoosterInSlot(slot).IsLocked() && !isIntroducedNow[slot];
}

void BoostGameplay::Show(int slot) {
    const Booster& booster = BoosterInSlot(slot);
    int ownedCount = booster.Count();
    bool isLocked = IsLocked(slot);
    ShowPart(*this, SlotName(slot, "-lock"), isLocked);
    ShowPart(*this, SlotName(slot, "-picture"), !isLocked);     // the picture would show through the lock
    Part(*this, SlotName(slot)).opacity = isLocked ? 0.7f : 1;  // guests who pass behind it stay visible
    ShowPart(*this, SlotName(slot, "-stock"), !isLocked && !isUsed[slot]);
    ShowPart(*this, SlotName(slot, "-used"), isUsed[slot]);
    SetText(*this, SlotName(slot, "-count"), ownedCount > 0 ? std::to_string(ownedCount) : "+");
}

void BoostGameplay::UseSpeedBoosterIfChosen() {
    if (std::exchange(GameSetting.isUsingSpeed, false)) UsingBoost(Speed);
}

void BoostGameplay::CheckUnlockBoost() {
    if (GameSetting.IDRestaurant != IntroducingRestaurant) return;
    for (int slot = 1; slot <= SlotCount; ++slot) {
        const Booster& booster = BoosterInSlot(slot);
        if (GameSetting.Num_Levels < booster.UnlockedAtLevel() || booster.IsIntroduced()) continue;
        isIntroducedNow[slot] = true;
        Show(slot);
        Animate(Part(*this, SlotName(slot))).ScaleTo(1.15f).Over(0.3f).Loop(6, LoopKind::BackAndForth);
    }
}

void BoostGameplay::UsingBoost(int slot) {
    // Too late to help. The result or a rescue offer may have opened between the press and the release of this tap.
    if (auto level = GameManage::Instance(); level && level->IsOver()) return;
    AudioManage::PlayButtonNormalClick();
    const Booster& booster = BoosterInSlot(slot);
    if (IsLocked(slot)) {
        auto info = InfoGamePlay::Instance();
        std::string level = std::to_string(booster.UnlockedAtLevel());
        if (info) info->ShowTooltip(Part(*this, SlotName(slot)), Translate("Unlockatlevel1", {level}));
        return;
    }
    const bool wasPatienceJustUsed = IsScheduled("refill");  // the timer starts below when patience is used
    if (isUsed[slot] || (slot == Patience && wasPatienceJustUsed)) return;
    if (booster.Count() < 1) return OpenPopup<UIBoostInfo>("booster-info")->ShowInfoBoost(slot);
    if (slot == Patience) {
        After(RefillSoundDelay, "refill sound", &AudioManage::PlayPatienceRefill);  // even if nobody is waiting
        if (!RefillPatience()) return Show(slot);  // nobody is waiting: not spent, but maybe just bought
        After(RefillSeconds, "refill", [] {});     // until then, another tap is just impatience
        ++GameSetting.Count_Pacitence;
    } else {
        isUsed[slot] = true;
        if (slot == Speed) {
            UsingBoostSpeed();
            ++GameSetting.Count_Speed;
        } else {
            UsingBoostCook();
        }
    }
    booster.UseOne();
    Show(slot);
}

bool BoostGameplay::RefillPatience() {
    bool hasRefilled = false;
    for (auto& guest : std::vector(GameSetting.LstCustomerCreate)) {
        // The second guest at a table for two shares the first one's patience.
        if (!guest || !guest->isOrder || guest->isServe || guest->IsSecondGuest()) continue;
        if (guest->StatusObj->TimeLest->isCupcakeAnimationRunning) continue;  // a cupcake is already doing it
        hasRefilled = true;
        SendSmile(*guest);
    }
    return hasRefilled;
}

// The booster's picture, a smile, flies to the guest, whose patience is restored when it arrives.
void BoostGameplay::SendSmile(CustomerObject& guest) {
    guest.StatusObj->TimeLest->BeginRefill();
    Node& smile = TheStage().Root().AddChild("smile");
    smile.layer = Layer::Interface;
    smile.order = 20;
    smile.Add<Image>().SetPicture(BoosterInSlot(Patience).picture);
    smile.SetCanvasPosition(Part(*this, SlotName(Patience)).CanvasPosition());
    smile.scale = {0.7f, 0.7f};
    Animate(smile)
        .JumpTo(guest.StatusObj->node().CanvasPosition(), 120)
        .ScaleTo(0.45f)
        .Over(SmileSeconds)
        .Then([&smile, bubble = guest.StatusObj] {
            if (bubble) bubble->TimeLest->AddTimesBoostPatience();
            smile.Remove();
        });
}

void BoostGameplay::Fields(FieldList& f) { f.Action("UsingBoost", &BoostGameplay::UsingBoost); }
