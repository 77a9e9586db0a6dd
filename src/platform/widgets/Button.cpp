#include "platform/widgets/Button.h"

#include "platform/motion/Tween.h"

REGISTER_COMPONENT(Button);

void Button::OnCreate() { rest = node().scale; }

void Button::Press() {
    if (interactable) OnClick();
}

void Button::OnDown(const Pointer&) {
    if (!springs || !interactable) return;
    StopTweens(node(), "press");
    Animate(node()).ScaleTo(rest * 0.92f).Over(0.06f).RealTime().Named("press");
}

void Button::OnUp(const Pointer&) {
    if (!springs || !interactable) return;
    StopTweens(node(), "press");
    Animate(node()).ScaleTo(rest * 1.03f).Over(0.09f).RealTime().Named("press").Next().ScaleTo(rest).Over(0.12f);
}

void Button::OnClicked(const Pointer&) { Press(); }

void Button::Fields(FieldList& f) {
    f("OnClick", OnClick);
    f("interactable", interactable);
    f("argument", argument);
    f("springs", springs);
    Touch::Fields(f);
}
