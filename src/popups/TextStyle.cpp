/*
 * Looks up the colours of a style in a table and writes them to a Text, once at the start and
 * again on each ChangeStyleText().
 */
#include "popups/TextStyle.h"

#include "platform/scene/FieldList.h"
#include "platform/widgets/Text.h"
#include "state/GameSupportUI.h"

REGISTER_COMPONENT(TextStyle);

std::span<const std::string_view> NamesOf(TYPE_TEXT) {
    // In the order of TYPE_TEXT, like `palette` below: a new style needs an entry at the same
    // index in both.
    static constexpr std::string_view names[]{"None",      "Header",       "Content",    "ButtonGreen",
                                              "ButtonRed", "ButtonYellow", "ButtonGrey", "ButtonBlue"};
    return names;
}

void TextStyle::OnStart() { SetStyleText(); }

void TextStyle::ChangeStyleText(TYPE_TEXT typeText) {
    TypeText = typeText;
    SetStyleText();
}

void TextStyle::SetStyleText() {
    using namespace GameSupportUI;
    // Indexed by TYPE_TEXT. None leaves the colours as they are.
    static constexpr const TextColours* palette[]{nullptr,        &colorHeader, &colorContent,
                                                  &colorBtnGreen, &colorBtnRed, &colorBtnYellow,
                                                  &colorBtnGrey,  &colorBtnBlue};
    // Looked up on first use, so ChangeStyleText() doesn't depend on OnStart() having run.
    if (!text) text = Get<Text>();
    const TextColours* colours = palette[static_cast<size_t>(TypeText)];
    if (!text || !colours) return;
    text->node().colour = Color::FromHex(colours->text);
    // Content gets a fully transparent outline, which also clears one left by an earlier style.
    bool hasOutline = TypeText != TYPE_TEXT::Content;
    text->outline = hasOutline ? Color::FromHex(colours->outline) : Color{0, 0, 0, 0};
}

void TextStyle::Fields(FieldList& f) {
    f("TypeText", TypeText);
    f("text", text);
}
