// How the key-value store looks on disk: a first line with the checksum of the rest, then one value a line,
//     PlayerCoins <tab> int <tab> 500
// sorted by key, so that two versions compare well.
#pragma once
#include <map>
#include <optional>
#include <string>

#include "platform/store/KeyValueStore.h"

using StoredValues = std::map<std::string, KeyValueStore::Value>;

std::string ToText(const StoredValues& values);
std::optional<StoredValues> FromText(const std::string& text);  // none if anything in it is damaged
