#include "app/VersionFile.h"

#include "app/Packs.h"
#include "platform/device/Settings.h"
#include "platform/store/KeyValueStore.h"
#include "state/GameSetting.h"

namespace {
constexpr float Patience = 15;  // seconds
}

std::string VersionFile::Address(const std::string& file) {
    return TheSettings().webAddress + "/gr/skilletlegend/Android/" + file;
}

HttpRequest VersionFile::Ask() { return Http().Get(Address("database/SL_DBJson101"), {.timeout = Patience}); }

Json VersionFile::Read(const HttpAnswer& answer) {
    Json told = answer.Ok() ? Json::Parse(answer.body) : Json();
    return told.Fields().empty() ? Json() : told;
}

bool VersionFile::IsSum(const std::string& version) {
    return version.size() == 64 && version.find_first_not_of("0123456789abcdef") == std::string::npos;
}

void VersionFile::TakePacks(const Json& told) {
    for (const Pack& pack : Packs::All()) {
        std::string field = "bundle" + pack.suffix;
        std::ranges::transform(field, field.begin(),
                               [](unsigned char letter) { return static_cast<char>(std::tolower(letter)); });
        GameSetting.versionBundle[pack.suffix] = told[field].Text();
    }
}

void VersionFile::UseStored() {
    for (const Pack& pack : Packs::All())
        GameSetting.versionBundle[pack.suffix] = Store().GetString(pack.key);
}
