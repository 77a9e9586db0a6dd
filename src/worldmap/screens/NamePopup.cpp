#include "worldmap/screens/NamePopup.h"

#include <utility>

#include "app/AudioManage.h"
#include "platform/base/Random.h"
#include "platform/base/Utf8.h"
#include "platform/skeleton/Skeleton.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Text.h"
#include "platform/widgets/TextInput.h"
#include "popups/Parts.h"
#include "state/CleanName.h"
#include "state/StoredKeys.h"
#include "state/UserDataUtils.h"
#include "ui_fx/ScaleAnimation.h"

REGISTER_COMPONENT(NamePopup);

namespace {
// Characters that are not allowed in names: punctuation, symbols, arrows, emoji. The gaps between these
// ranges hold the letters and digits of all languages, and the characters in names like Jean-Luc and O'Hara.
constexpr std::pair<char32_t, char32_t> NonNameRanges[]{
    {0, 0x1f},        {0x21, 0x26},       {0x28, 0x2c},       {0x2f, 0x2f},     {0x3a, 0x40},
    {0x5b, 0x60},     {0x7b, 0xa9},       {0xab, 0xb4},       {0xb6, 0xb9},     {0xbb, 0xbf},
    {0xd7, 0xd7},     {0xf7, 0xf7},       {0x0e3f, 0x0e3f},   {0x2000, 0x2018}, {0x201a, 0x2bff},
    {0x2e00, 0x2e7f}, {0x3000, 0x3004},   {0x3008, 0x3020},   {0x3030, 0x3030}, {0xd800, 0xf8ff},
    {0xfe00, 0xfe6f}, {0xff00, 0xff0f},   {0xff1a, 0xff20},   {0xff3b, 0xff40}, {0xff5b, 0xff65},
    {0xffe0, 0xffff}, {0x1f000, 0x1ffff}, {0xe0000, 0x10ffff}};

bool HasOnlyNameCharacters(std::string_view text) {
    while (!text.empty()) {
        char32_t character = TakeCharacter(text);
        for (auto [first, last] : NonNameRanges)
            if (character >= first && character <= last) return false;
    }
    return true;
}

// True if the text holds nothing but spaces, hyphens and apostrophes.
bool IsBlank(const std::string& text) { return text.find_first_not_of(" -'’") == std::string::npos; }
}  // namespace

void NamePopup::OnShow() {
    field = Part(*this, "name-field").Get<TextInput>();
    suggestion = CleanName(Storage().GetString(PlayerNameKey));
    if (suggestion.empty()) suggestion = "Player" + std::to_string(TheRandom().Range(0, 9999));
    field->SetSuggestion(suggestion);
    field->SetFocus(true);
    ShowError(false);
}

void NamePopup::Typed() { ShowError(!HasOnlyNameCharacters(field->Value())); }

void NamePopup::Suggest() {
    if (IsBlank(field->Value())) field->SetSuggestion(suggestion);
}

void NamePopup::FocusField() { field->SetFocus(true); }

void NamePopup::Clear() {
    field->SetValue("");
    FocusField();
}

void NamePopup::ShowError(bool isInvalid) {
    for (const char* name : {"field-wrong", "mark-cross", "name-note"}) ShowPart(*this, name, isInvalid);
    ShowPart(*this, "field-focus", !isInvalid);
    ShowPicture(*this, "button-ok", isInvalid ? "ui/button-grey" : "ui/button-green");
    // "text-F10" is the label of the OK button.
    Part(*this, "text-F10").Get<Text>()->outline = Color::FromHex(isInvalid ? "#6d6580" : "#2f6d10");
    auto* chef = Part(*this, "chef").Get<Skeleton>();
    chef->Play(isInvalid ? "idle-sorry" : "idle-present");
    chef->SetMood(isInvalid ? "calm" : "happy");
}

void NamePopup::clickConfirm() {
    if (IsClosing()) return;
    AudioManage::PlayButtonNormalClick();
    Suggest();  // replaces a blank name
    if (!HasOnlyNameCharacters(field->Value())) {
        FocusField();  // lets the player correct the name
        return Shake(field->node(), /*distance=*/8);
    }
    const std::string& name = field->Value();
    size_t first = name.find_first_not_of(' ');  // the stored name has no spaces around it
    UserDataUtils::SetString(PlayerNameKey, name.substr(first, name.find_last_not_of(' ') + 1 - first));
    HidePopup();
}

void NamePopup::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("Typed", &NamePopup::Typed);
    f.Action("Suggest", &NamePopup::Suggest);
    f.Action("FocusField", &NamePopup::FocusField);
    f.Action("Clear", &NamePopup::Clear);
    f.Action("clickConfirm", &NamePopup::clickConfirm);
}
