// The web host's version file holds some settings and the newest versions of everything that the game can download:
// the configuration database and all packs. The game reads it at each start, and again before each pack download,
// because the game may run for days.
#pragma once
#include <string>

#include "platform/base/Json.h"
#include "platform/net/HttpClient.h"

namespace VersionFile {
// The URL of a file on the web host, such as "bundle/map3.zip". It includes the version, because a cache in front of
// the host may keep the older file for hours.
std::string Url(const std::string& file, const std::string& version);

HttpRequest Fetch();                       // starts the download
Json Parse(const HttpResponse& response);  // null if it isn't a version file but an error or a Wi-Fi login page

// Returns true if the version is a SHA-256 checksum. Our web host uses the checksum of a file as its version,
// which also proves that a download is complete. Other hosts may use any text, which the game only compares.
bool IsChecksum(const std::string& version);

void SetPackVersions(const Json& versions);  // stores the packs' newest versions in GameSetting
void UseInstalledVersions();                 // without a connection, installed versions count as the newest
}  // namespace VersionFile
