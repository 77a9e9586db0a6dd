// The version file of the web host: the versions of the tables and of all packs, some switches and rates. The game
// reads it at each start and again before each download, because it may run for days.
#pragma once
#include "platform/base/Json.h"
#include "platform/net/HttpClient.h"

namespace VersionFile {
std::string Address(const std::string& file);  // the URL of "bundle/map3.zip" on the web host

HttpRequest Fetch();
Json Parse(const HttpResponse& response);  // null if it isn't a version file: no connection, or a hotel's login page

// Our web host's versions are the SHA-256 of the files, so they also prove that a download is complete. Another
// host's versions can be anything and are only compared.
bool IsChecksum(const std::string& version);

void SetPackVersions(const Json& versions);  // stores the newest versions in GameSetting
void UseInstalledVersions();  // without a connection the installed versions count as the newest
}  // namespace VersionFile
