#include "app/VersionFile.h"

#include <algorithm>
#include <cctype>
#include <ctime>

#include "app/Packs.h"
#include "platform/device/Settings.h"
#include "platform/net/UrlEncode.h"
#include "platform/storage/KeyValueStore.h"
#include "state/GameSetting.h"

namespace {
constexpr float TimeoutSeconds = 15;
constexpr size_t Sha256HexDigits = 64;
constexpr const char* GameFolder = "/gr/skilletlegend/Android/";  // on the web host, for all platforms
constexpr const char* VersionFileName = "database/SL_DBJson101";  // not a database, despite its path
}

std::string VersionFile::Url(const std::string& file, const std::string& version) {
    const std::string url = TheSettings().webAddress + GameFolder + file;
    return url.starts_with("file:") ? url : url + "?" + UrlEncode(version);
}

HttpRequest VersionFile::Fetch() {
    const std::string now = std::to_string(std::time(nullptr));  // in place of a version, so that no cache responds
    return Http().Get(Url(VersionFileName, now), {.timeoutSeconds = TimeoutSeconds});
}

Json VersionFile::Parse(const HttpResponse& response) {
    Json versions = response.Ok() ? Json::Parse(response.body) : Json();
    const bool isVersionFile = !versions.Fields().empty();
    return isVersionFile ? versions : Json();
}

bool VersionFile::IsChecksum(const std::string& version) {
    return version.size() == Sha256HexDigits &&
           version.find_first_not_of("0123456789abcdef") == std::string::npos;
}

void VersionFile::SetPackVersions(const Json& versions) {
    for (const Pack& pack : Packs::All()) {
        std::string field = "bundle" + pack.newestVersionKey;  // in lower case, such as "bundlemap3"
        std::ranges::transform(field, field.begin(),
                               [](unsigned char c) { return static_cast<char>(std::tolower(c)); });
        GameSetting.versionBundle[pack.newestVersionKey] = versions[field].Text();
    }
}

// Without a connection, the installed versions are the newest ones that the game knows.
void VersionFile::UseInstalledVersions() {
    for (const Pack& pack : Packs::All())
        GameSetting.versionBundle[pack.newestVersionKey] = Storage().GetString(pack.installedVersionKey);
}
