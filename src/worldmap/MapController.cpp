#include "worldmap/MapController.h"

#include <algorithm>

#include "platform/device/Device.h"
#include "platform/draw/Particles.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Text.h"
#include "popups/UIPopup.h"
#include "worldmap/ManageLevel.h"
#include "worldmap/MapButtons.h"

REGISTER_COMPONENT(MapController);

void MapController::Bar::Fields(FieldList& f) {
    f("bar", bar);
    f("away", away);
}

void MapController::Fields(FieldList& f) {
    f("bars", bars);
    f.Action("HidenNav", &MapController::HidenNav);
    f.Action("ShowNav", &MapController::ShowNav);
}

void MapController::OnCreate() {
    for (Bar& one : bars) one.rest = one.bar->position;
    BindButtons();
}

void MapController::OnStart() {  // the world is only known now
    ShowButtons();
    BringInNew();
}

void MapController::BindButtons() {
    for (const MapButton& entry : MapButtons()) {
        Node* button = TheStage().Find(entry.button);
        if (!button || button->Get<Button>()) continue;  // not on this map, or it has its own action here
        button->Add<Button>().OnClick.Add([&entry] { entry.Open(); });
        links.push_back({Ref<Node>(button), &entry});
    }
}

void MapController::ShowButtons() {
    for (const ButtonLink& link : links) link.button->SetActive(link.to->IsAvailable());
    for (const ButtonLink& link : links) {  // hides bars without visible buttons, which would only be in the way
        Node& bar = *link.button->Parent();
        bar.SetActive(std::ranges::any_of(bar.Children(), &Node::IsSwitchedOn));
    }
    for (const MapBadge& entry : MapBadges()) {
        Node* badge = TheStage().Find(entry.badge);
        if (!badge) continue;
        int waiting = entry.waiting();
        badge->SetActive(waiting > 0);
        for (Text* number : badge->GetAll<Text>())  // a "!" only says that something is waiting
            if (number->VisibleText() != "!") number->SetText(std::to_string(waiting));
    }
}

// New buttons spring in after the player has had a moment to look at the map, and push the others aside.
void MapController::BringInNew() {
    float delay = 0.8f;
    for (const ButtonLink& link : links) {
        if (!link.to->IsNew() || !link.button->IsSwitchedOn()) continue;
        Node& button = *link.button;
        Vec2 scale = std::exchange(button.scale, Vec2{0, 0});
        Animate(button).ScaleTo(scale).Over(0.4f).Delay(delay).Ease(Ease::OutBack).RealTime().Then([&button] {
            Burst("glint", button, button.CanvasPosition());
        });
        delay += 0.2f;
    }
}

void MapController::OnEnable() {
    UpdateBars();
    Every(
        0.1f, "look", [this] { UpdateBars(); }, Time::Real);
    Every(
        1, "buttons", [this] { ShowButtons(); }, Time::Real);
}

void MapController::UpdateBars() {
    auto map = ManageLevel::Instance();
    bool shouldHide = putAway || IsAnyPopupOpen() || (hidden && map && map->HasMoreScreensDue());
    if (shouldHide != hidden) return Slide(shouldHide);
    for (Bar& one : bars)  // the window may have been resized
        if (!one.slide.IsRunning()) one.bar->position = one.Position(hidden);
}

Vec2 MapController::Bar::Position(bool hidden) const {
    Vec2 extra = (TheDevice().canvas - Vec2{1280, 720}) / 2;
    auto side = [](float offset) { return offset == 0 ? 0.0f : std::copysign(1.0f, offset); };
    return rest + Vec2{side(away.x), side(away.y)} * extra + (hidden ? away : Vec2{});
}

void MapController::HidenNav() { putAway = true, UpdateBars(); }
void MapController::ShowNav() { putAway = false, UpdateBars(); }

void MapController::Slide(bool out) {
    hidden = out;
    if (!out) ShowButtons();  // the closed screen may have changed what is available
    for (Bar& one : bars) {
        one.slide.Stop();
        one.slide =
            Animate(*one.bar).MoveTo(one.Position(out)).Over(0.5f).Ease(out ? Ease::InBack : Ease::OutBack).RealTime();
    }
}
