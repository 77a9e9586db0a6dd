#include "popups/CloseTopmost.h"

#include <string_view>

#include "platform/scene/Stage.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Input.h"
#include "popups/StrayTaps.h"
#include "popups/TutorialSpotlight.h"
#include "popups/UIPopup.h"
#include "state/AppHooks.h"

namespace {
// Name endings of the buttons that CloseTopmost() may press, in order of priority. None of them buys anything, but
// closing a rescue offer loses the level.
constexpr std::string_view ButtonEndings[]{"button-close",   "button-cancel",   "-no",
                                           "button-collect", "button-continue", "button-map"};

// An ad covers all other popups. It survives scene changes, so it isn't part of the scene's tree.
UIPopup* Topmost() {
    if (!AppHooks.IsAdActive()) return TopPopup();
    auto ads = TheStage().Persistent().GetAllActive<UIPopup>();
    return ads.empty() ? nullptr : ads.back();
}

// A button is pressed only if a tap would reach it.
bool IsTappable(const Button* button) {
    const TouchTarget* hit =
        TheInput().TopmostTargetAt(button->node().ToCanvas() * button->node().Bounds().Centre());
    return hit == button;
}
}  // namespace

void CloseTopmost() {
    UIPopup* top = Topmost();
    if (!top || !top->HasOpened()) return;
    AllowSecondTap();  // the block against accidental double taps must not stop Esc
    auto buttons = top->node().GetAllActive<Button>();
    // The wallets open the shop, so they don't close anything.
    std::erase_if(buttons, [](const Button* button) { return button->node().name.starts_with("wallet-"); });
    for (std::string_view ending : ButtonEndings)
        for (Button* button : buttons)
            if (button->node().name.ends_with(ending) && IsTappable(button)) return button->Press();
    // A popup with a single button can be closed with it, unless a tutorial is waiting for the player to tap it.
    auto* tutorial = TheStage().FindActive<TutorialSpotlight>();
    const bool isTutorialVisible = tutorial && tutorial->node().opacity > 0;
    if (buttons.size() == 1 && IsTappable(buttons.front()) && !isTutorialVisible) buttons.front()->Press();
}
