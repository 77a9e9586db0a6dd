/*
 * Builds the program's one Settings object from the defaults in the struct and two JSON files. The
 * first call of TheSettings runs Load, which applies the file in the asset folder and then the one
 * in the data folder, so that the second wins. Read looks up each name in `fields`, where the type
 * of the member pointer selects the ReadValue overload. The web address and the links are
 * completed only after both files.
 */
#include "platform/device/Settings.h"

#include <map>
#include <variant>

#include "platform/base/Files.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/base/Names.h"
#include "platform/device/Device.h"

namespace {
using Field = std::variant<std::string Settings::*, bool Settings::*, int Settings::*>;
// A member of Settings that has no entry here cannot be set from a file: its name is reported as
// unknown.
const std::map<std::string, Field> fields = {
    {"webAddress", &Settings::webAddress},
    {"serverAddress", &Settings::serverAddress},
    {"supportAddress", &Settings::supportAddress},
    {"privacyLink", &Settings::privacyLink},
    {"storeLink", &Settings::storeLink},
    {"pageLink", &Settings::pageLink},
    {"newsletterLink", &Settings::newsletterLink},
    {"countryLink", &Settings::countryLink},
    {"testerTools", &Settings::testerTools},
    {"windowWidth", &Settings::windowWidth},
    {"windowHeight", &Settings::windowHeight},
    {"language", &Settings::language},
    {"friends", &Settings::friends},
};

// The old value is also the fallback, so null and values that cannot be converted change nothing.
void ReadValue(const Json& from, std::string& to) { to = from.Text(to); }
void ReadValue(const Json& from, bool& to) { to = from.Bool(to); }
void ReadValue(const Json& from, int& to) { to = static_cast<int>(from.Int(to)); }

Settings Load() {
    Settings settings;
    settings.Read(TheDevice().AssetFolder() / "settings.json");  // a copy of content/settings.json
    settings.Read(TheDevice().DataFolder() / "settings.json");
    while (settings.webAddress.ends_with('/')) settings.webAddress.pop_back();  // paths begin with one
    if (settings.webAddress.empty())
        settings.webAddress = "file://" + (TheDevice().AssetFolder().parent_path() / "webhost").string();
    // Links that begin with / are relative to the web host.
    for (auto* link : {&settings.privacyLink, &settings.storeLink, &settings.newsletterLink,
                       &settings.pageLink, &settings.countryLink})
        if (link->starts_with('/')) link->insert(0, settings.webAddress);
    return settings;
}
}

// Members that the file doesn't name keep their values, so files can be applied in turn.
void Settings::Read(const std::filesystem::path& file) {
    auto text = ReadFile(file);
    if (!text) return;
    Json json = Json::Parse(*text);
    if (!json.IsObject()) LogWarning(file.string() + " is ignored, because it is not a JSON object");
    for (auto& [name, value] : json.Fields()) {
        auto field = fields.find(name);
        if (field != fields.end())
            std::visit([&](auto member) { ReadValue(value, this->*member); }, field->second);
        else LogWarning(file.string() + ": there is no setting " + name + SpellingHint(name, KeysOf(fields)));
    }
}

// The files are read once, at the first call, so TheDevice() must know its folders by then.
Settings& TheSettings() {
    static Settings settings = Load();
    return settings;
}
