#include "platform/widgets/Button.h"

REGISTER_COMPONENT(Button);

void Button::Press() {
    if (interactable) OnClick();
}

void Button::OnClicked(const Pointer&) { Press(); }

void Button::Fields(FieldList& f) {
    f("OnClick", OnClick);
    f("interactable", interactable);
    f("argument", argument);
    Touch::Fields(f);
}
