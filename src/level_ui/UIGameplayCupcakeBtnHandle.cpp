#include "level_ui/UIGameplayCupcakeBtnHandle.h"

#include "app/AudioManage.h"
#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "level/HeartTimeLest.h"
#include "level/StatusObject.h"
#include "platform/draw/Layers.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Image.h"
#include "popups/Parts.h"
#include "state/Cupcakes.h"
#include "state/GameSetting.h"
#include "ui_fx/FlyingRewards.h"

REGISTER_COMPONENT(UIGameplayCupcakeBtnHandle);

namespace {
constexpr float FlightSeconds = 0.6f;
constexpr const char* TutorialKey = "Tutorial122";  // of the cupcake tutorial in world 1, level 22

// Level _openCupcake, in restaurant 2, unlocks the button. Later restaurants have it in every level, even in worlds 2
// and 3, where the level numbers start from 1 again. After the tutorial, earlier levels have it, too.
bool IsUnlocked() {
    return GameSetting.IDRestaurant > 2 || GameSetting.Num_Levels >= GameSetting._openCupcake ||
           Storage().HasKey(TutorialKey);
}

HeartTimeLest& PatienceOf(const CustomerObject& guest) { return *guest.StatusObj->TimeLest; }
}  // namespace

void UIGameplayCupcakeBtnHandle::OnCreate() {
    node().SetActive(IsUnlocked());
    fullScale = node().scale;
    ShowStock();
}

void UIGameplayCupcakeBtnHandle::ShowStock() {
    int count = Cupcakes::Count();
    SetText(*this, "cupcake-count", count);
    node().scale = fullScale * (count > 0 ? 1 : 0.65f);
    // Guests pass in front of an empty button, which is in front of the awning.
    node().layer = count > 0 ? Node::Inherit : Layer::Guests;
    node().order = count > 0 ? Node::Inherit : -90;
    if (auto* slot = node().Get<Image>())
        slot->SetPicture(count > 0 ? "more/parts/cupcake-slot" : "more/parts/cupcake-slot-empty");
}

void UIGameplayCupcakeBtnHandle::GiveCupcakeForTutorial() {
    if (Cupcakes::Count() == 0) Cupcakes::Add(1);
    ShowStock();
}

void UIGameplayCupcakeBtnHandle::OnUseCupcakeBtnClick() {
    if (auto level = GameManage::Instance(); level && level->IsOver()) return;  // too late to help
    AudioManage::PlayButtonNormalClick();
    if (flyingCupcake || Cupcakes::Count() == 0) return;
    CustomerObject* guest = LeastPatientGuest();
    // Despite the name, isCupcakeAnimationRunning is also set while the patience booster refills the bar.
    if (!guest || PatienceOf(*guest).isCupcakeAnimationRunning) return;
    Cupcakes::Add(-1);
    ShowStock();
    UseCupcakeAnimate(*guest);
}

// The cupcake flies to the guest's patience bar, which stands still until then, and refills it. It refills nothing
// if the guest is served or leaves before it lands.
void UIGameplayCupcakeBtnHandle::UseCupcakeAnimate(CustomerObject& guest) {
    HeartTimeLest& patience = PatienceOf(guest);
    patience.BeginRefill();
    Node& cupcake = SpawnFlyingPicture("more/parts/cupcake", node().CanvasPosition());
    flyingCupcake = &cupcake;
    Vec2 offset = patience.node().ToCanvas() * patience.FillingEdge() - node().CanvasPosition();
    Animate(cupcake).ScaleTo(1.3f).Over(FlightSeconds / 3).Next().ScaleTo(0.8f).Over(FlightSeconds * 2 / 3);
    Animate(cupcake).TurnBy(-360).Over(FlightSeconds);
    Animate(cupcake).JumpTo(cupcake.position + offset, 90).Over(FlightSeconds).Then([&cupcake, target = Ref(&guest)] {
        cupcake.Remove();
        if (target && target->isOrder && !target->isServe) PatienceOf(*target).runCupcakeAnimation();
    });
}

void UIGameplayCupcakeBtnHandle::Fields(FieldList& f) {
    f.Action("OnUseCupcakeBtnClick", &UIGameplayCupcakeBtnHandle::OnUseCupcakeBtnClick);
}
