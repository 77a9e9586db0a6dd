/*
 * Prepares the language tiles when the popup opens; a tap switches the language and moves the mark
 * to the new tile. Tiles are found by index, so the scene needs one even for a language that isn't
 * offered.
 */
#include "meta/SettingLanguage.h"

#include "app/AudioManage.h"
#include "app/PlayerLanguage.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Button.h"
#include "popups/Parts.h"

REGISTER_COMPONENT(SettingLanguage);

namespace {
// The popup has a tile for each language, numbered in the order of Translations::Languages().
std::string TileName(size_t index) { return "language-" + std::to_string(index); }
}

void SettingLanguage::OnShow() {
    const auto& languages = Translations::Languages();
    for (size_t i = 0; i < languages.size(); ++i) {
        Node& tile = Part(*this, TileName(i));
        tile.SetActive(IsLanguageOffered(languages[i]));  // the configuration tables can switch languages off
        // The handler keeps its own copy of the name, because `i` is gone when the tap comes.
        tile.Add<Button>().OnClick.Set([this, language = languages[i]] { Choose(language); });
    }
    MarkCurrent();
}

void SettingLanguage::MarkCurrent() {
    for (size_t i = 0; i < Translations::Languages().size(); ++i)
        ShowPart(*this, TileName(i) + "/chosen", Translations::Languages()[i] == Texts().CurrentLanguage());
}

void SettingLanguage::Choose(const std::string& language) {
    AudioManage::PlayButtonNormalClick();
    SetLanguage(language);
    // Must follow SetLanguage(), because it compares each tile with the current language.
    MarkCurrent();
}
