#include "popups/CloseTopmost.h"

#include "platform/scene/Stage.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Input.h"
#include "popups/LessonLight.h"
#include "popups/StrayTaps.h"
#include "popups/UIPopup.h"
#include "state/Outside.h"

namespace {
// The first that is there counts. None of them costs anything that the screen has not taken already.
constexpr std::string_view Ways[]{"button-close",   "button-cancel",   "-no",
                                  "button-collect", "button-continue", "button-map"};

// A film lies over everything, and outlives its scene.
UIPopup* Topmost() {
    if (!Outside.IsFilmPlaying()) return TopPopup();
    auto films = TheStage().Persistent().GetAll<UIPopup>(false);
    return films.empty() ? nullptr : films.back();
}

// Whatever takes the taps for a while, as a prize that still flies, keeps the button from this, too.
bool HearsTaps(const Button* button) {
    const Touch* hit = TheInput().TopmostAt(button->node().ToCanvas() * button->node().Bounds().Centre());
    return hit == button;
}
}  // namespace

void CloseTopmost() {
    UIPopup* top = Topmost();
    if (!top || !top->HasArrived()) return;
    HearSecondTap();  // a key is none
    auto buttons = top->node().GetAll<Button>(false);
    std::erase_if(buttons, [](const Button* one) { return one->node().name.starts_with("wallet-"); });
    for (std::string_view way : Ways)
        for (Button* one : buttons)
            if (one->node().name.ends_with(way) && HearsTaps(one)) return one->Press();
    auto* lesson = TheStage().Find<LessonLight>(false);  // the only button may be the one that it points to
    const bool isOnly = buttons.size() == 1 && HearsTaps(buttons.front());
    if (isOnly && !(lesson && lesson->node().opacity > 0)) buttons.front()->Press();
}
