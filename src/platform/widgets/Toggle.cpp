/*
 * Keeps a switch's state and its two nodes in step; taps and code both change it through Set.
 */
#include "platform/widgets/Toggle.h"

REGISTER_COMPONENT(Toggle);

void Toggle::Set(bool newOn) {
    if (newOn == isOn) return;
    isOn = newOn;
    // Comes before OnChange, so that handlers find the nodes already switched.
    UpdateNodes();
    OnChange();
}

void Toggle::UpdateNodes() {
    if (whenOn) whenOn->SetActive(isOn);
    if (whenOff) whenOff->SetActive(!isOn);
}

// Shows the initial state without calling OnChange.
void Toggle::OnCreate() { UpdateNodes(); }

void Toggle::OnTapped(const Pointer&) {
    if (interactable) Set(!isOn);
}

void Toggle::Fields(FieldList& f) {
    f("on", isOn);
    f("OnChange", OnChange);
    f("interactable", interactable);
    f("whenOn", whenOn);
    f("whenOff", whenOff);
    TouchTarget::Fields(f);
}
