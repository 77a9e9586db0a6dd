#include "popups/UIEffect.h"

#include "app/PlayerName.h"
#include "platform/base/Utf8.h"
#include "platform/scene/FieldList.h"
#include "platform/text/Marks.h"
#include "platform/widgets/Text.h"

REGISTER_COMPONENT(UIEffect);

namespace {
constexpr std::string_view GreetsByName = "TusDecorate11";
constexpr float MarkedTakes = 0.01f;  // seconds for a marked-up passage of any length
}

void UIEffect::OnEnable() {
    if (!textutorial) textutorial = Get<Text>();
    if (!textutorial) return;
    completetext = false;
    if (btnNext) btnNext->SetActive(false);
    textutorial->visible = 0;
    typing = Run(Type());
}

Task UIEffect::Type() {
    co_await Seconds(wait);  // the page may still be setting its text
    Greet();
    for (const MarkedWords& part : ReadMarks(textutorial->Words())) {
        bool whole = part.bold || part.colour || part.size > 0;
        int signs = SignCount(part.words);
        for (int typed = 0; typed < signs; typed += whole ? signs : 1) {
            textutorial->visible += whole ? signs : 1;
            co_await Seconds(whole ? MarkedTakes : each);
        }
    }
    ShowAll();
}

void UIEffect::Greet() {
    if (textutorial->term == GreetsByName) textutorial->SayTerm(GreetsByName, {PlayerName()});
}

void UIEffect::ShowAll() {
    if (!textutorial) return;
    Greet();  // the player may tap before the first character
    textutorial->visible = -1;
    completetext = true;
    if (btnNext) btnNext->SetActive(true);
    typing.Stop();
}

void UIEffect::Fields(FieldList& f) {
    f("textutorial", textutorial);
    f("btnNext", btnNext);
    f("wait", wait);
    f("each", each);
    f.Action("ShowAll", &UIEffect::ShowAll);
}
