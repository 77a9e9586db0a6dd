#include "platform/widgets/Toggle.h"

REGISTER_COMPONENT(Toggle);

void Toggle::Set(bool newOn) {
    if (newOn == on) return;
    on = newOn;
    UpdateNodes();
    OnChange();
}

void Toggle::UpdateNodes() {
    if (whenOn) whenOn->SetActive(on);
    if (whenOff) whenOff->SetActive(!on);
}

void Toggle::OnCreate() { UpdateNodes(); }

void Toggle::OnTapped(const Pointer&) {
    if (interactable) Set(!on);
}

void Toggle::Fields(FieldList& f) {
    f("on", on);
    f("OnChange", OnChange);
    f("interactable", interactable);
    f("whenOn", whenOn);
    f("whenOff", whenOff);
    TouchTarget::Fields(f);
}
