#include "popups/EFPopupBtn.h"

#include "platform/draw/Clip.h"
#include "platform/motion/Tween.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Image.h"
#include "popups/UIPopup.h"
#include "state/EventDispatcher.h"

REGISTER_COMPONENT(EFPopupBtn);

namespace {
constexpr float LightAlpha = 0.3f, ShineDelay = 0.6f;
constexpr std::string_view Panel = "panel", Shine = "shine";

bool IsMain(const Button& button) {  // a screen has one green button, which continues
    auto* face = button.Get<Image>();
    return face && face->picture == Picture::TryFind("ui/button-green");
}

// The shine is clipped to the face of the button.
EFPopupBtn::Light MakeShine(Node& button) {
    constexpr Vec2 Edge{28, 16};
    Node& face = button.AddChild("face");
    face.size = button.size - Edge;
    face.position.y = 4;
    face.Add<Clip>();
    Node& shine = face.AddChild("shine");
    shine.Add<Image>().picture = Picture::TryFind("motion/parts/shine");
    float distance = face.size.x + 2 * shine.Bounds().size.x;
    shine.position.x = -distance / 2;
    return {shine, ShineDelay, ShineDelay, shine.position};
}
}

void EFPopupBtn::OnCreate() {
    movesPanel = !node().GetInParents<UIPopup>();
    panelScale = node().scale;
    for (Light& light : LightBtn)
        if (light.LightEfBtn) light.position = light.LightEfBtn->position;
}

void EFPopupBtn::OnEnable() {
    EventDispatcher.AddListener(EventName::MoreGemIAP, *this, [this](int) { BringIn(true); });  // the page grew
    EventDispatcher.AddListener(EventName::HideCombo, *this, [this](int) { Run(HidePages()); });
    if (movesPanel) ScalePopup();
    BringIn(false);
}

void EFPopupBtn::BringIn(bool full) {
    entrance.Stop();
    for (Entrance& one : Btn) one.SnapToRest();
    entrance = Run(MoveBtn(full));
}

void EFPopupBtn::BringInButtons() {
    constexpr float MinWidth = 150;
    for (auto* button : node().GetAll<Button>()) {
        bool isWide = button->node().size.x >= MinWidth;
        Btn.emplace_back(button->node(), isWide ? MoveType::MoveDownToUp : MoveType::Scale);
        if (IsMain(*button)) LightBtn.push_back(MakeShine(button->node()));
    }
    BringIn(false);
}

void EFPopupBtn::OnDisable() {
    EventDispatcher.RemoveListener(EventName::MoreGemIAP, *this);
    EventDispatcher.RemoveListener(EventName::HideCombo, *this);
    RestAll();
}

void EFPopupBtn::RestAll() {
    for (Entrance& one : Btn) one.SnapToRest();
    for (Light& light : LightBtn) {
        if (!light.LightEfBtn) continue;
        StopTweens(*light.LightEfBtn, Shine);
        light.LightEfBtn->position = light.position;
    }
    if (!movesPanel) return;
    StopTweens(node(), Panel);
    node().scale = panelScale;
}

void EFPopupBtn::ScalePopup() {
    if (!ScaleWhenShowPopup && !ScalePopupSlow) return;
    float seconds = TimeBack * (ScalePopupSlow ? 0.75f : 0.25f);
    node().scale = {0, 0};
    Animate(node()).ScaleTo(panelScale).Over(seconds).RealTime().Named(Panel);
}

Task EFPopupBtn::MoveBtn(bool full) {
    for (Entrance& one : Btn) one.Hide();
    RunLights(full);
    co_await RealSeconds(TimeWaitBeforeShowBtn);
    Entrance::Timing timing{TimeBack, Range, full};
    for (Entrance& one : Btn) one.Begin(timing);
    if (!movesPanel || std::ranges::none_of(Btn, &Entrance::PulsesPanel)) co_return;
    co_await RealSeconds(TimeBack / 2);
    Tween pulse = Animate(node()).ScaleTo(panelScale * 0.99f).Over(TimeBack / 4);
    pulse.Next().ScaleTo(panelScale).Over(TimeBack / 4).RealTime().Named(Panel);
}

void EFPopupBtn::RunLights(bool full) {
    for (Light& light : LightBtn) {
        if (!light.LightEfBtn) continue;
        Node& shine = *light.LightEfBtn;
        StopTweens(shine, Shine);
        shine.position = light.position;
        shine.colour.a = LightAlpha;
        Tween sweep = Animate(shine).MoveTo(light.position + Vec2{RangeRunLight, 0}).Over(timerunLight);
        sweep.Delay(full ? light.durationShowFull : light.duration);
        sweep.Next().MoveTo(light.position).Over(0).RealTime().Named(Shine);
    }
}

Task EFPopupBtn::HidePages() {
    float seconds = -1;
    for (Entrance& page : Btn) {
        if (!page.FadesOut() || !page.ob || !page.ob->IsActive()) continue;
        page.FadeOut();
        seconds = seconds < 0 ? page.duration : std::min(seconds, page.duration);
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
