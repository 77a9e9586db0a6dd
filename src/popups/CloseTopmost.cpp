#include "popups/CloseTopmost.h"

#include "platform/scene/Stage.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Input.h"
#include "popups/StrayTaps.h"
#include "popups/TutorialSpotlight.h"
#include "popups/UIPopup.h"
#include "state/AppHooks.h"

namespace {
// Endings of button names, in order of priority. Pressing any of these spends nothing that the screen hasn't already taken.
constexpr std::string_view ButtonEndings[]{"button-close",   "button-cancel",   "-no",
                                           "button-collect", "button-continue", "button-map"};

// An ad covers everything and outlives its scene.
UIPopup* Topmost() {
    if (!AppHooks.IsAdPlaying()) return TopPopup();
    auto ads = TheStage().Persistent().GetAll<UIPopup>(false);
    return ads.empty() ? nullptr : ads.back();
}

// Anything that blocks taps for a while, such as a flying reward, also blocks the back button.
bool IsTappable(const Button* button) {
    const TouchTarget* hit = TheInput().TopmostAt(button->node().ToCanvas() * button->node().Bounds().Centre());
    return hit == button;
}
}  // namespace

void CloseTopmost() {
    UIPopup* top = Topmost();
    if (!top || !top->HasArrived()) return;
    AllowSecondTap();  // that guard is meant for fingers, not for keys
    auto buttons = top->node().GetAll<Button>(false);
    std::erase_if(buttons, [](const Button* one) { return one->node().name.starts_with("wallet-"); });
    for (std::string_view ending : ButtonEndings)
        for (Button* button : buttons)
            if (button->node().name.ends_with(ending) && IsTappable(button)) return button->Press();
    auto* tutorial = TheStage().Find<TutorialSpotlight>(false);  // it may be pointing at the only button
    const bool isOnly = buttons.size() == 1 && IsTappable(buttons.front());
    if (isOnly && !(tutorial && tutorial->node().opacity > 0)) buttons.front()->Press();
}
