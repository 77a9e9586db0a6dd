/*
 * Finds the top popup and presses one of its buttons, chosen by node name, unless the popup is
 * still arriving or a film is playing.
 */
#include "ui_fx/CloseTopmost.h"

#include <algorithm>

#include "platform/scene/Node.h"
#include "platform/widgets/Button.h"
#include "state/Outside.h"
#include "ui_fx/UIPopup.h"

void CloseTopmost() {
    UIPopup* top = TopPopup();
    if (!top || !top->HasArrived() || Outside.IsFilmPlaying()) return;
    auto buttons = top->node().GetAll<Button>(false);
    // Has to happen before the buttons are counted, or a wallet button would make a single choice
    // look like two.
    std::erase_if(buttons, [](const Button* one) { return one->node().name.starts_with("wallet-"); });
    auto cross = std::ranges::find_if(buttons, [](const Button* one) {
        return one->node().name == "button-close" || one->node().name == "button-cancel";
    });
    if (cross != buttons.end()) (*cross)->Press();
    else if (buttons.size() == 1) buttons.front()->Press();
}
