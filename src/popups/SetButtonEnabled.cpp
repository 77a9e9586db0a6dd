/*
 * Switches a button between its coloured look and a shared grey one, together with its response to
 * taps and its pulse. The node needs a Button and an Image, while Pulsing and labels are optional.
 */
#include "popups/SetButtonEnabled.h"

#include "platform/widgets/Button.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Text.h"
#include "ui_fx/Pulsing.h"

namespace {
struct Look {
    const char *picture, *outline;  // outline: colour around the letters of the label
};
// `Looks` is indexed by ButtonColour.
constexpr Look Looks[]{{"ui/button-green", "#2f6d10"}, {"ui/button-orange", "#a3480a"}},
    Grey{"ui/button-grey", "#69718a"};
}  // namespace

void SetButtonEnabled(Node& button, bool enabled, ButtonColour colour) {
    const Look& look = enabled ? Looks[static_cast<size_t>(colour)] : Grey;
    button.Get<Button>()->interactable = enabled;
    button.Get<Image>()->SetPicture(look.picture);
    if (auto* pulse = button.Get<Pulsing>()) pulse->SetEnabled(enabled);
    // A label whose outline is fully transparent keeps it, so no outline appears on plain text.
    for (Text* label : button.GetAll<Text>())
        if (label->outline.a > 0) label->outline = Color::FromHex(look.outline);
}
