/*
 * Types a text by raising visibleCharacters from 0 in a task that OnEnable() starts after
 * resetting the state. Both the end of that task and an earlier call from the scene lead to
 * ShowAll(), which reveals the rest and brings back the next button.
 */
#include "popups/UIEffect.h"

#include <string_view>

#include "app/PlayerName.h"
#include "platform/base/Utf8.h"
#include "platform/scene/FieldList.h"
#include "platform/text/Markup.h"
#include "platform/widgets/Text.h"

REGISTER_COMPONENT(UIEffect);

namespace {
// Of all texts that appear letter by letter, only this one contains the player's name.
constexpr std::string_view GreetingTextKey = "TusDecorate11";
constexpr float MarkupSeconds = 0.01f;  // for a marked-up passage of any length
}

void UIEffect::OnEnable() {
    if (!textutorial) textutorial = Get<Text>();
    if (!textutorial) return;
    completetext = false;
    if (btnNext) btnNext->SetActive(false);
    textutorial->visibleCharacters = 0;
    typing = Run(TypeText());
}

Task UIEffect::TypeText() {
    co_await Seconds(delaySeconds);
    // Must come before parsing, because the passages and their lengths are taken from the finished
    // text.
    InsertPlayerName();
    for (const MarkupSpan& passage : ParseMarkup(textutorial->CurrentText())) {
        bool isMarkedUp = passage.bold || passage.colour || passage.size > 0;
        int characters = CharacterCount(passage.text);
        // By default, ten plain characters take ten steps of 0.02 s, but ten marked-up ones take a
        // single step of 0.01 s.
        for (int typed = 0; typed < characters; typed += isMarkedUp ? characters : 1) {
            textutorial->visibleCharacters += isMarkedUp ? characters : 1;
            co_await Seconds(isMarkedUp ? MarkupSeconds : secondsPerCharacter);
        }
    }
    ShowAll();
}

void UIEffect::InsertPlayerName() {
    if (textutorial->textKey == GreetingTextKey) textutorial->SetTextKey(GreetingTextKey, {PlayerName()});
}

void UIEffect::ShowAll() {
    if (!textutorial) return;
    InsertPlayerName();                   // the player may tap before TypeText() has done so
    textutorial->visibleCharacters = -1;  // all
    completetext = true;
    if (btnNext) btnNext->SetActive(true);
    // After an early call, the task would otherwise count on from -1, and one more character would
    // make that 0, hiding the text.
    typing.Stop();
}

void UIEffect::Fields(FieldList& f) {
    f("textutorial", textutorial);
    f("btnNext", btnNext);
    f("wait", delaySeconds);
    f("each", secondsPerCharacter);
    f.Action("ShowAll", &UIEffect::ShowAll);
}
