#include "worldmap/MapController.h"

#include <algorithm>
#include <cmath>
#include <string>
#include <utility>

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
    f("bar", node);
    f("away", hiddenOffset);
}

void MapController::Fields(FieldList& f) {
    f("bars", bars);
    f.Action("HidenNav", &MapController::HidenNav);
    f.Action("ShowNav", &MapController::ShowNav);
}

void MapController::OnCreate() {
    for (Bar& bar : bars) bar.visiblePosition = bar.node->position;
    BindButtons();
}

void MapController::OnStart() {
    ShowButtons();  // not in OnCreate: it depends on the current world, which ManageLevel::OnCreate sets
    AnimateNewButtons();
}

void MapController::BindButtons() {
    for (const MapButton& row : MapButtons()) {
        Node* button = TheStage().Find(row.nodeName);
        if (!button || button->Get<Button>()) continue;  // not on this map, or it has its own action here
        button->Add<Button>().OnClick.Add([&row] { row.Open(); });
        buttons.push_back({Ref<Node>(button), &row});
    }
}

void MapController::ShowButtons() {
    for (const BoundButton& button : buttons) button.node->SetActive(button.row->IsAvailable());
    for (const BoundButton& button : buttons) {  // hides bars that have no visible buttons
        Node& bar = *button.node->Parent();
        bar.SetActive(std::ranges::any_of(bar.Children(), &Node::IsSelfActive));
    }
    for (const MapBadge& row : MapBadges()) {
        Node* badge = TheStage().Find(row.nodeName);
        if (!badge) continue;
        int count = row.count();
        badge->SetActive(count > 0);
        for (Text* text : badge->GetAll<Text>())  // some badges show a "!" instead of the number
            if (text->PlainText() != "!") text->SetText(std::to_string(count));
    }
}

// Buttons that the last win unlocked spring in, one after the other.
void MapController::AnimateNewButtons() {
    float delay = 0.8f;
    for (const BoundButton& button : buttons) {
        if (!button.row->IsNew() || !button.node->IsSelfActive()) continue;
        Node& node = *button.node;
        Vec2 scale = std::exchange(node.scale, Vec2{0, 0});
        Animate(node).ScaleTo(scale).Over(0.4f).Delay(delay).Ease(Ease::OutBack).RealTime().Then([&node] {
            Burst("glint", node, node.CanvasPosition());
        });
        delay += 0.2f;
    }
}

void MapController::OnEnable() {
    UpdateBars();
    Every(RealSeconds(0.1f), "bars", [this] { UpdateBars(); });
    Every(RealSeconds(1), "buttons", [this] { ShowButtons(); });
}

void MapController::UpdateBars() {
    auto map = ManageLevel::Instance();
    // Between two screens that open one after the other, the bars stay hidden.
    bool shouldHide = mustStayHidden || IsAnyPopupOpen() || (areBarsHidden && map && map->HasMoreScreensDue());
    if (shouldHide != areBarsHidden) return SlideBars(shouldHide);
    for (Bar& bar : bars)  // the window may have been resized
        if (!bar.slide.IsRunning()) bar.node->position = bar.Position(areBarsHidden);
}

Vec2 MapController::Bar::Position(bool isHidden) const {
    // `visiblePosition` is for a canvas of this size. On a larger one, each bar moves out with its screen edge.
    constexpr Vec2 DesignSize{1280, 720};
    Vec2 edgeShift = (TheDevice().canvasSize - DesignSize) / 2;
    // The sign of `hiddenOffset` tells at which edge the bar is.
    auto sign = [](float offset) { return offset == 0 ? 0.0f : std::copysign(1.0f, offset); };
    return visiblePosition + Vec2{sign(hiddenOffset.x), sign(hiddenOffset.y)} * edgeShift +
           (isHidden ? hiddenOffset : Vec2{});
}

void MapController::HidenNav() {
    mustStayHidden = true;
    UpdateBars();
}
void MapController::ShowNav() {
    mustStayHidden = false;
    UpdateBars();
}

void MapController::SlideBars(bool shouldHide) {
    areBarsHidden = shouldHide;
    if (!shouldHide) ShowButtons();  // the closed screen may have changed what is available
    for (Bar& bar : bars) {
        bar.slide.Stop();
        bar.slide = Animate(*bar.node)
                        .MoveTo(bar.Position(shouldHide))
                        .Over(0.5f)
                        .Ease(shouldHide ? Ease::InBack : Ease::OutBack)
                        .RealTime();
    }
}
