#include "level_ui/BoostGameplay.h"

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
constexpr int Speed = 1, Patience = 2, FastCook = 3;
constexpr int IntroducingRestaurant = 2;  // the one that introduces these boosters
constexpr float SmileSeconds = 0.8f;

std::string SlotName(int id, const char* suffix = "") { return "booster-" + std::to_string(id) + suffix; }
}

const Booster& BoostGameplay::Kind(int id) { return GetBooster(Numbers[id]); }

void BoostGameplay::OnCreate() {
    ResetNumBoost();
    NotificationCenter.AddObserver(*this, "BoostersChanged", [this](const Json&) { ResetNumBoost(); });
}

void BoostGameplay::ResetNumBoost() {
    for (int id = 1; id <= Slots; ++id) Show(id);
}

bool BoostGameplay::IsLocked(int id) const { return Kind(id).IsLocked() && !isIntroducedNow[id]; }

void BoostGameplay::Show(int id) {
    const Booster& booster = Kind(id);
    int held = booster.Count();
    bool isLocked = IsLocked(id);
    ShowPart(*this, SlotName(id, "-lock"), isLocked);
    ShowPart(*this, SlotName(id, "-picture"), !isLocked);     // it would show through the lock
    Part(*this, SlotName(id)).opacity = isLocked ? 0.7f : 1;  // guests who pass behind it stay visible
    ShowPart(*this, SlotName(id, "-stock"), !isLocked && !isUsed[id]);
    ShowPart(*this, SlotName(id, "-used"), isUsed[id]);
    SetText(*this, SlotName(id, "-count"), held > 0 ? std::to_string(held) : "+");
}

void BoostGameplay::UseChosen() {
    if (std::exchange(GameSetting.isUsingSpeed, false)) UsingBoost(Speed);
}

void BoostGameplay::CheckUnlockBoost() {
    if (GameSetting.IDRestaurant != IntroducingRestaurant) return;
    for (int id = 1; id <= Slots; ++id) {
        const Booster& booster = Kind(id);
        if (GameSetting.Num_Levels < booster.UnlockedAtLevel() || booster.IsIntroduced()) continue;
        isIntroducedNow[id] = true;
        Show(id);
        Animate(Part(*this, SlotName(id))).ScaleTo(1.15f).Over(0.3f).Loop(6, LoopKind::BackAndForth);
    }
}

void BoostGameplay::UsingBoost(int id) {
    if (auto level = GameManage::Instance(); level && level->IsEnding()) return;  // too late to help
    AudioManage::PlayButtonNormalClick();
    const Booster& booster = Kind(id);
    if (IsLocked(id)) {
        auto info = InfoGamePlay::Instance();
        std::string level = std::to_string(booster.UnlockedAtLevel());
        if (info) info->ShowTooltip(Part(*this, SlotName(id)), Translate("Unlockatlevel1", {level}));
        return;
    }
    if (isUsed[id] || (id == Patience && IsScheduled("smile"))) return;  // the first tap already took effect
    if (booster.Count() < 1) return OpenPopup<UIBoostInfo>("booster-info")->ShowInfoBoost(id);
    if (id == Patience) {
        const bool hasRefilled = RefillPatience();
        // The name of this delayed call tells later taps that the booster is at work.
        After(1.3f, hasRefilled ? "smile" : "no smile", &AudioManage::PlayPatienceRefill);
        if (!hasRefilled) return;  // nobody is waiting: the booster is not spent
        ++GameSetting.Count_Pacitence;
    } else {
        isUsed[id] = true;
        if (id == Speed) UsingBoostSpeed(), ++GameSetting.Count_Speed;
        else UsingBoostCook();
    }
    booster.UseOne();
    Show(id);
}

void BoostGameplay::GiveBack() {
    for (int id : {Speed, FastCook})
        if (std::exchange(isUsed[id], false)) Kind(id).Count() = Kind(id).Count() + 1;
}

bool BoostGameplay::RefillPatience() {
    bool hasRefilled = false;
    for (auto& guest : std::vector(GameSetting.LstCustomerCreate)) {
        if (!guest || !guest->isOrder || guest->isServe || guest->cusfollow) continue;
        hasRefilled = true;
        SendSmile(*guest);
    }
    return hasRefilled;
}

void BoostGameplay::SendSmile(CustomerObject& guest) {
    guest.StatusObj->TimeLest->isCupcakeAnimationRunning = true;  // pauses it until the smile arrives
    Node& smile = TheStage().Root().AddChild("smile");
    smile.layer = Layer::Interface;
    smile.order = 20;
    smile.Add<Image>().SetPicture(Kind(Patience).picture);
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
