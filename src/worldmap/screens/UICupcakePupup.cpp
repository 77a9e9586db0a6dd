#include "worldmap/screens/UICupcakePupup.h"

#include <string>

#include "app/AudioManage.h"
#include "app/Pay.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/skeleton/Skeleton.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/ProgressBar.h"
#include "popups/Parts.h"
#include "popups/TimeText.h"
#include "state/Cupcakes.h"
#include "ui_fx/FlyingRewards.h"
#include "ui_fx/ScaleAnimation.h"
#include "worldmap/CupcakeTruck.h"

REGISTER_COMPONENT(UICupcakePupup);

namespace {
constexpr int VisibleCupcakes = 9;  // more don't fit on the tray
// Cupcakes that don't fit fly to the places of the first ones.
std::string PlaceOnTray(int number) {
    return "tray-cupcake-" + std::to_string((number - 1) % VisibleCupcakes + 1);
}
}  // namespace

void UICupcakePupup::OnShow() {
    SetInfo();
    ShowStock(Cupcakes::Count());
    CheckTimeCupcake();
    Every(RealSeconds(1), "wait", [this] {
        if (!isCollecting) CheckTimeCupcake();
    });
    DriveIn();
}

void UICupcakePupup::OnClose() {
    if (auto truck = FindComponent<CupcakeTruck>()) truck->CheckTimeCupcake();
}

void UICupcakePupup::DriveIn() {
    Node& truck = Part(*this, "truck");
    Vec2 position = truck.position;
    truck.position.x -= 600;
    Animate(truck).MoveTo(position).Over(0.7f).Ease(Ease::OutBack).RealTime();
}

// Rays of light and a cheering guest show that there is something to collect.
void UICupcakePupup::ShowCelebration(bool isBatchReady) {
    for (const char* name : {"rays", "sparkle", "sparkle-2", "sparkle-3", "sparkle-4"})
        Animate(Part(*this, name)).FadeTo(isBatchReady ? 1 : 0).Over(HasOpened() ? 0.4f : 0).RealTime();
    auto& guest = *Part(*this, "guest").Get<Skeleton>();
    const char* clip = isBatchReady ? "idle-cheer" : "idle";
    if (guest.CurrentClip() == clip) return;
    guest.Play(clip);
    guest.SetMood(isBatchReady ? "cheer" : "calm");
}

void UICupcakePupup::SetInfo() {
    SetTextKey(*this, "text-CollectCupCake", "CollectCupCake", {std::to_string(Cupcakes::BatchSize())});
    int upgradedBatchSize = Cupcakes::UpgradedBatchSize();
    const bool canUpgrade = upgradedBatchSize > 0;
    for (const char* name : {"number", "sign-arrow", "number-2", "cupcake", "button-upgrade"})
        ShowPart(*this, std::string("upgrade/") + name, canUpgrade);
    ShowPart(*this, "full", !canUpgrade);  // says that the truck has reached its highest level
    if (!canUpgrade) return;
    SetText(*this, "upgrade/number", Cupcakes::BatchSize());
    SetText(*this, "upgrade/number-2", upgradedBatchSize);
    SetText(*this, "button-upgrade/number", Cupcakes::UpgradePrice());
}

void UICupcakePupup::ShowStock(int number) {
    SetText(*this, "stock-count", std::to_string(number) + "/" + std::to_string(Cupcakes::MaxCount));
    Part(*this, "bar-slim").Get<ProgressBar>()->SetValue(static_cast<float>(number) / Cupcakes::MaxCount);
    for (int i = 1; i <= VisibleCupcakes; ++i) ShowPart(*this, PlaceOnTray(i), i <= number);
}

void UICupcakePupup::CheckTimeCupcake() {
    int secondsLeft = Cupcakes::SecondsUntilNextBatch();
    // Cupcakes::SkipWait charges nothing. It deletes the start time of the wait, so the batch stays ready if the
    // clock is set back.
    if (secondsLeft == 0) Cupcakes::SkipWait();
    ShowCelebration(secondsLeft == 0);
    ShowPart(*this, "button-collect", secondsLeft == 0);
    for (const char* name : {"waiting", "button-buy"}) ShowPart(*this, name, secondsLeft > 0);
    if (secondsLeft == 0) return;
    skipPrice = Cupcakes::SkipWaitPrice(secondsLeft);
    SetText(*this, "wait-time", ClockText(secondsLeft, /*withHours=*/true));
    SetText(*this, "button-buy-price", skipPrice);
}

void UICupcakePupup::OnClaim() {
    if (IsClosing() || isCollecting || Cupcakes::SecondsUntilNextBatch() > 0) return;
    AudioManage::PlayButtonNormalClick();
    int freeSpace = Cupcakes::MaxCount - Cupcakes::Count();
    if (freeSpace >= Cupcakes::BatchSize()) return ClaimNear();
    if (freeSpace == 0) return void(OpenPopup("cupcakes-full"));
    UIPopup& dialog = *OpenPopup("cupcakes-room");  // asks whether to collect only as many as fit
    SetTextKey(dialog, "cupcakes-room-text", "cupcake6", {std::to_string(freeSpace)});
    Part(dialog, "cupcakes-room-yes").Get<Button>()->OnClick.Set([self = Ref(this), opened = Ref(&dialog)] {
        if (opened->IsClosing()) return;
        opened->HidePopup();
        if (self) self->ClaimNear();
    });
}

// Collects as many cupcakes as the player has room for.
void UICupcakePupup::ClaimNear() {
    if (IsClosing() || isCollecting) return;
    int oldStock = Cupcakes::Count();
    Cupcakes::CollectBatch();
    Run(AnimateCollecting(oldStock, Cupcakes::Count()));
}

// The cupcakes fly from the truck to their places on the tray, one after the other. The player already owns them.
Task UICupcakePupup::AnimateCollecting(int oldStock, int newStock) {
    constexpr float FlightSeconds = 0.6f, IntervalSeconds = 0.2f, PauseSeconds = 0.8f, SeeingSeconds = 0.7f,
                    ButtonSeconds = 0.2f;
    isCollecting = true;
    ShrinkAway(Part(*this, "button-collect"));
    co_await RealSeconds(ButtonSeconds);  // until the button has made room for the clock
    CheckTimeCupcake();
    FadeIn(Part(*this, "waiting"));
    ShowCelebration(true);  // until the cupcakes have landed
    // This button costs gems and replaces the one that was just tapped. It stays hidden for now, so that a
    // second tap can't buy anything.
    ShowPart(*this, "button-buy", false);
    AudioManage::PlayCollectCream();
    for (int number = oldStock + 1; number <= newStock; ++number) {
        const Vec2 place = Part(*this, PlaceOnTray(number)).CanvasPosition();
        Node& cupcake =
            SpawnFlyingPicture("more/parts/cupcake", Part(*this, "truck").CanvasPosition() + Vec2{0, 150});
        Animate(cupcake).ScaleTo(1).Over(0.15f).RealTime();
        Animate(cupcake).TurnBy(-360).Over(FlightSeconds).RealTime();
        Animate(cupcake)
            .JumpTo(cupcake.position + place - cupcake.CanvasPosition(), 130)
            .Over(FlightSeconds)
            .RealTime()
            .Then([&cupcake, number, self = Ref(this)] {
                cupcake.Remove();
                if (!self) return;
                self->ShowStock(number);
                Pop(Part(*self, "stock-count"));
            });
        co_await RealSeconds(IntervalSeconds);
    }
    co_await RealSeconds(FlightSeconds + PauseSeconds);
    CheckTimeCupcake();
    SpringUp(Part(*this, "button-buy"));
    // The button that costs gems is back, in the place of the free one that the player has tapped.
    co_await RealSeconds(SeeingSeconds);
    isCollecting = false;
}

void UICupcakePupup::SkipWait() {
    if (IsClosing() || isCollecting) return;
    AudioManage::PlayButtonNormalClick();
    if (Cupcakes::SecondsUntilNextBatch() > 0) {
        // The player must not pay for cupcakes that don't fit into the box.
        if (Cupcakes::Count() == Cupcakes::MaxCount) return void(OpenPopup("cupcakes-full"));
        Pay({.gems = skipPrice, .reason = "CUPCAKE"}, &Cupcakes::SkipWait);
    }
    CheckTimeCupcake();
    if (Cupcakes::SecondsUntilNextBatch() == 0) SpringUp(Part(*this, "button-collect"));
}

void UICupcakePupup::OnClickUpgrade() {
    if (IsClosing() || Cupcakes::UpgradedBatchSize() == 0) return;
    AudioManage::PlayButtonNormalClick();
    Pay({.gems = Cupcakes::UpgradePrice(), .reason = "UPGRADE_CUPCAKE"}, &Cupcakes::UpgradeTruck);
    SetInfo();
}

void UICupcakePupup::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("OnClaim", &UICupcakePupup::OnClaim);
    f.Action("SkipWait", &UICupcakePupup::SkipWait);
    f.Action("OnClickUpgrade", &UICupcakePupup::OnClickUpgrade);
}
