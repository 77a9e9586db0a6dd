// What the web host tells: the versions of the tables and of all packs, some switches and rates. The game asks at each start
// and again before each download, because it may run for days.
#pragma once
#include "platform/base/Json.h"
#include "platform/net/HttpClient.h"

namespace VersionFile {
std::string Address(const std::string& file);  // "bundle/map3.zip" on the web host

HttpRequest Ask();
Json Read(const HttpAnswer& answer);  // null if it is no such file: no connection, or the login page of a hotel

// Versions are the SHA-256 of their files: so they prove, too, that one arrived whole. Those of another host may be anything
// and are only compared.
bool IsSum(const std::string& version);

void TakePacks(const Json& told);  // the newest versions, from now on
void UseStored();                  // without a connection what is here is the newest
}  // namespace VersionFile
