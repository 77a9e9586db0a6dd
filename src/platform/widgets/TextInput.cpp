#include "platform/widgets/TextInput.h"

#include <algorithm>
#include <utility>

#include "platform/base/Utf8.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Input.h"
#include "platform/widgets/Text.h"

REGISTER_COMPONENT(TextInput);

namespace {
// Inserts a zero-width space after each "<", so that typed text is never taken for markup.
std::string EscapeMarkup(std::string text) {
    for (size_t i = 0; (i = text.find('<', i)) != std::string::npos;) text.insert(++i, "\u200b");
    return text;
}
}  // namespace

void TextInput::OnCreate() {
    if (!label)
        if (auto texts = node().GetAll<Text>(); !texts.empty()) label = texts.front();
    UpdateLabel();
}

void TextInput::SetValue(const std::string& text) {
    std::string clean;
    for (char byte : text)
        if (static_cast<unsigned char>(byte) >= ' ' && byte != 127) clean += byte;
    clean = FirstCharacters(clean, maxLength);
    if (clean == value) return;
    value = clean;
    UpdateLabel();
    OnChange();
}

void TextInput::SetSuggestion(const std::string& text) {
    SetValue(text);
    suggestion = value;
    isSuggestionUntouched = true;
}
void TextInput::Type(const std::string& text, bool isFinished) {
    if (text.empty() && composedLength == 0) return;  // keeps the suggestion
    const bool replacesSuggestion = std::exchange(isSuggestionUntouched, false);
    const int typedLength = replacesSuggestion ? 0 : CharacterCount(value) - composedLength;
    SetValue(FirstCharacters(value, typedLength) + text);
    composedLength = isFinished ? 0 : CharacterCount(value) - typedLength;
}
void TextInput::Backspace() {
    const bool deletesSuggestion = std::exchange(isSuggestionUntouched, false);
    SetValue(deletesSuggestion ? "" : FirstCharacters(value, CharacterCount(value) - 1));
    composedLength = std::max(0, composedLength - 1);
}
void TextInput::Enter() {
    // Waits for the rest of the text: on Enter, many input methods finish a word, and it arrives after the key.
    After(RealSeconds(0), "enter", [this] {
        SetFocus(false);
        OnEnter();
    });
}

void TextInput::UpdateLabel() {
    if (!label) return;
    // An empty field with the focus still shows the suggestion, but not the general hint.
    const bool showsHint = value.empty() && (!HasFocus() || !suggestion.empty());
    const std::string caret = HasFocus() ? "|" : "";
    label->node().opacity = showsHint ? 0.5f : 1;
    if (showsHint) label->SetText(caret + (suggestion.empty() ? Translate(hint) : EscapeMarkup(suggestion)));
    else label->SetText(EscapeMarkup(value) + caret);
}

bool TextInput::HasFocus() const { return TheInput().focusedInput == this; }

void TextInput::SetFocus(bool gainsFocus) {
    if (gainsFocus == HasFocus()) return;
    composedLength = 0;  // what was being composed stays in the field
    Ref<TextInput> previous = TheInput().focusedInput;
    TheInput().focusedInput = gainsFocus ? Ref<TextInput>(this) : Ref<TextInput>();
    // Normally, no other field has the focus here, because Input takes it away when the player taps elsewhere.
    if (previous && previous != this) previous->UpdateLabel();
    UpdateLabel();
    if (!gainsFocus) OnDone();
}

void TextInput::OnTapped(const Pointer&) { SetFocus(true); }
void TextInput::OnDisable() {
    if (HasFocus()) TheInput().focusedInput = {};  // not SetFocus(false), which would call OnDone
}

void TextInput::Fields(FieldList& f) {
    f("label", label);
    f("maxLength", maxLength);
    f("hint", hint);
    f("OnChange", OnChange);
    f("OnDone", OnDone);
    f("OnEnter", OnEnter);
    TouchTarget::Fields(f);
}
