// The file format of KeyValueStore. The first line contains a checksum of the other lines. Each other line holds
// one value:
//     PlayerCoins <tab> int <tab> 500
#pragma once
#include <map>
#include <optional>
#include <string>

#include "platform/storage/KeyValueStore.h"

using StoredValues = std::map<std::string, KeyValueStore::Value>;

std::string FormatValues(const StoredValues& values);
std::optional<StoredValues> ParseValues(const std::string& text);  // nullopt if anything in it is damaged
