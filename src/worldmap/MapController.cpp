#include "worldmap/MapController.h"

#include "platform/device/Device.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/widgets/Button.h"
#include "ui_fx/UIPopup.h"
#include "worldmap/UIMapHandle.h"

REGISTER_COMPONENT(MapController);

void MapController::Bar::Fields(FieldList& f) {
    f("bar", bar);
    f("away", away);
}
void MapController::Way::Fields(FieldList& f) {
    f("button", button);
    f("screen", screen);
}

void MapController::Fields(FieldList& f) {
    f("bars", bars);
    f("buttons", buttons);
    f.Action("HidenNav", &MapController::HidenNav);
    f.Action("ShowNav", &MapController::ShowNav);
}

void MapController::OnCreate() {
    for (Bar& one : bars) one.rest = one.bar->at;
    for (Way& one : buttons) {
        one.button->SetActive(HasPopup(one.screen));
        auto open = [screen = one.screen] {
            if (auto hub = UIMapHandle::Instance()) hub->Open(screen);
        };
        one.button->Add<Button>().OnClick.Add(open);
    }
    for (Bar& one : bars) one.bar->SetActive(LeadsSomewhere(*one.bar));
}

// A bar all of whose buttons are hidden is only in the way.
bool MapController::LeadsSomewhere(const Node& bar) const {
    bool hasWays = false;
    for (const Way& one : buttons) {
        if (one.button->Parent() != &bar) continue;
        hasWays = true;
        if (one.button->IsSwitchedOn()) return true;
    }
    return !hasWays;
}

void MapController::OnEnable() {
    Look();
    Every(
        0.1f, "look", [this] { Look(); }, Time::Real);
}

void MapController::Look() {
    bool covered = IsAnyPopupOpen();
    if (covered != hidden) return Slide(covered);
    for (Bar& one : bars)  // the window may have changed its shape
        if (!HasTweens(*one.bar)) one.bar->at = one.Place(hidden);
}

Vec2 MapController::Bar::Place(bool hidden) const {
    Vec2 more = (TheDevice().canvas - Vec2{1280, 720}) / 2;
    auto side = [](float way) { return way == 0 ? 0.0f : std::copysign(1.0f, way); };
    return rest + Vec2{side(away.x), side(away.y)} * more + (hidden ? away : Vec2{});
}

void MapController::HidenNav() { Slide(true); }
void MapController::ShowNav() { Slide(false); }

void MapController::Slide(bool out) {
    hidden = out;
    for (Bar& one : bars) {
        StopTweens(*one.bar, "slide");
        Animate(*one.bar)
            .MoveTo(one.Place(out))
            .Over(0.5f)
            .Ease(out ? Ease::InBack : Ease::OutBack)
            .RealTime()
            .Named("slide");
    }
}
