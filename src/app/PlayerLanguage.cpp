#include "app/PlayerLanguage.h"

#include <map>

#include "platform/device/Device.h"
#include "platform/device/Settings.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/text/Translations.h"
#include "state/GameSetting.h"

namespace {
constexpr const char* LanguageKey = "SetCurrentLanguage";
constexpr const char* DefaultLanguage = "ENGLISH";  // the only name in capitals in Translations::Languages()

// The field that says whether a language is offered. English always is.
const std::map<std::string, int AppSetting::*> LanguageSettings = {
    {"Vietnamese", &AppSetting::Language_Vietnamese},
    {"French", &AppSetting::Language_French},
    {"Japanese", &AppSetting::Language_Japanese},
    {"German", &AppSetting::Language_German},
    {"Spanish", &AppSetting::Language_Spanish},
    {"Italian", &AppSetting::Language_Italian},
    {"Korean", &AppSetting::Language_Korean},
    {"Russian", &AppSetting::Language_Russian},
    {"Thai", &AppSetting::Language_Thai},
    {"Chinese", &AppSetting::Language_Chinese},
    // Players' settings contain this misspelt name.
    {"Indionesia", &AppSetting::Language_Indonesian},
};
}  // namespace

bool IsLanguageOffered(const std::string& name) {
    auto found = LanguageSettings.find(name);
    // isCheckConnected: the configuration tables have been read.
    return found == LanguageSettings.end() || !GameSetting.isCheckConnected || GameSetting.*found->second == 1;
}

// The program's settings come first, then the player's choice. Both count even if the language is no longer offered.
void InitLanguage() {
    for (const std::string& name : {TheSettings().language, Storage().GetString(LanguageKey)})
        if (!name.empty() && Texts().SetLanguage(name)) return;
    std::string deviceLanguage = Translations::LanguageOfCode(TheDevice().SystemLanguage());
    Texts().SetLanguage(deviceLanguage.empty() || !IsLanguageOffered(deviceLanguage) ? DefaultLanguage
                                                                                     : deviceLanguage);
}

void SetLanguage(const std::string& name) {
    if (Texts().SetLanguage(name)) Storage().SetString(LanguageKey, name);
}
