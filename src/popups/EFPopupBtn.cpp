#include "popups/EFPopupBtn.h"

#include <algorithm>
#include <string_view>

#include "platform/draw/Clip.h"
#include "platform/motion/Tween.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Image.h"
#include "popups/UIPopup.h"
#include "state/EventDispatcher.h"

REGISTER_COMPONENT(EFPopupBtn);

namespace {
constexpr float LightOpacity = 0.3f, LightDelay = 0.6f;
constexpr std::string_view PanelTween = "panel", LightTween = "shine";

bool IsGreen(const Button& button) {  // green buttons continue or buy
    auto* face = button.Get<Image>();
    return face && face->picture == Picture::TryFind("ui/button-green");
}

// The light is only visible on the face of the button, not on its edge.
EFPopupBtn::Light AddLight(Node& button) {
    constexpr Vec2 Edge{28, 16};
    Node& face = button.AddChild("face");
    face.size = button.size - Edge;
    face.position.y = 4;
    face.Add<Clip>();
    Node& light = face.AddChild("shine");
    light.Add<Image>().picture = Picture::TryFind("motion/parts/shine");
    light.position.x = -face.size.x / 2 - light.Bounds().size.x;  // outside the face, on the left
    return {.LightEfBtn = light,
            .duration = LightDelay,
            .durationShowFull = LightDelay,
            .startPosition = light.position};
}
}

void EFPopupBtn::OnCreate() {
    isInPopup = node().GetInParents<UIPopup>();
    panelScale = node().scale;
    for (Light& light : LightBtn)
        if (light.LightEfBtn) light.startPosition = light.LightEfBtn->position;
}

void EFPopupBtn::OnEnable() {
    // MoreGemIAP: the shop has expanded to show all its packs, which fill the page.
    EventDispatcher.AddListener(EventName::MoreGemIAP, *this,
                                [this](int) { PlayEntrance(/*isFullPage=*/true); });
    EventDispatcher.AddListener(EventName::HideCombo, *this, [this](int) { Run(FadeOutAndDeactivate()); });
    if (!isInPopup) ScalePopup();  // a UIPopup scales the panel itself
    PlayEntrance(/*isFullPage=*/false);
}

void EFPopupBtn::PlayEntrance(bool isFullPage) {
    entranceTask.Stop();
    for (Entrance& part : Btn) part.SnapToRest();
    entranceTask = Run(MoveBtn(isFullPage));
}

void EFPopupBtn::AnimateAllButtons() {
    constexpr float MinWidth = 150;
    for (auto* button : node().GetAll<Button>()) {
        bool isWide = button->node().size.x >= MinWidth;
        Btn.emplace_back(button->node(), isWide ? MoveType::MoveDownToUp : MoveType::Scale);
        if (IsGreen(*button)) LightBtn.push_back(AddLight(button->node()));
    }
    PlayEntrance(/*isFullPage=*/false);
}

void EFPopupBtn::OnDisable() {
    EventDispatcher.RemoveListener(EventName::MoreGemIAP, *this);
    EventDispatcher.RemoveListener(EventName::HideCombo, *this);
    StopAndRestore();
}

void EFPopupBtn::StopAndRestore() {
    for (Entrance& part : Btn) part.SnapToRest();
    for (Light& light : LightBtn) {
        if (!light.LightEfBtn) continue;
        StopTweens(*light.LightEfBtn, LightTween);
        light.LightEfBtn->position = light.startPosition;
    }
    if (isInPopup) return;
    StopTweens(node(), PanelTween);
    node().scale = panelScale;
}

void EFPopupBtn::ScalePopup() {
    if (!ScaleWhenShowPopup && !ScalePopupSlow) return;
    float seconds = TimeBack * (ScalePopupSlow ? 0.75f : 0.25f);
    node().scale = {0, 0};
    Animate(node()).ScaleTo(panelScale).Over(seconds).RealTime().Named(PanelTween);
}

Task EFPopupBtn::MoveBtn(bool isFullPage) {
    for (Entrance& part : Btn) part.Hide();
    RunLights(isFullPage);
    co_await RealSeconds(TimeWaitBeforeShowBtn);
    Entrance::Timing timing{TimeBack, Range, isFullPage};
    for (Entrance& part : Btn) part.Begin(timing);
    if (isInPopup || std::ranges::none_of(Btn, &Entrance::PulsesPanel)) co_return;
    co_await RealSeconds(TimeBack / 2);
    // The panel shrinks a little when a part slides onto it.
    Tween pulse = Animate(node()).ScaleTo(panelScale * 0.99f).Over(TimeBack / 4);
    pulse.Next().ScaleTo(panelScale).Over(TimeBack / 4).RealTime().Named(PanelTween);
}

void EFPopupBtn::RunLights(bool isFullPage) {
    for (Light& light : LightBtn) {
        if (!light.LightEfBtn) continue;
        Node& lightNode = *light.LightEfBtn;
        StopTweens(lightNode, LightTween);
        lightNode.position = light.startPosition;
        lightNode.colour.a = LightOpacity;
        Tween sweep = Animate(lightNode).MoveTo(light.startPosition + Vec2{RangeRunLight, 0}).Over(timerunLight);
        // Both are delays, in spite of their names.
        sweep.Delay(isFullPage ? light.durationShowFull : light.duration);
        sweep.Next().MoveTo(light.startPosition).Over(0).RealTime().Named(LightTween);
    }
}

// The response to the event HideCombo, which only tests dispatch at present. Fades out the parts that can fade out
// (MoveType::FaceIn_Out) and deactivates the panel when the first of them is invisible. Without such
// parts, does nothing.
Task EFPopupBtn::FadeOutAndDeactivate() {
    float seconds = -1;
    for (Entrance& part : Btn) {
        if (!part.FadesOutOnHideCombo() || !part.ob || !part.ob->IsActive()) continue;
        part.FadeOut();
        seconds = seconds < 0 ? part.duration : std::min(seconds, part.duration);
    }
    if (seconds < 0) co_return;
    co_await RealSeconds(seconds);
    node().SetActive(false);
}

void EFPopupBtn::Light::Fields(FieldList& f) {
    f("LightEfBtn", LightEfBtn);
    f("duration", duration);
    f("durationShowFull", durationShowFull);
}

void EFPopupBtn::Fields(FieldList& f) {
    f("Btn", Btn);
    f("LightBtn", LightBtn);
    f("TimeWaitBeforeShowBtn", TimeWaitBeforeShowBtn);
    f("TimeBack", TimeBack);
    f("Range", Range);
    f("RangeRunLight", RangeRunLight);
    f("timerunLight", timerunLight);
    f("ScaleWhenShowPopup", ScaleWhenShowPopup);
    f("ScalePopupSlow", ScalePopupSlow);
}
