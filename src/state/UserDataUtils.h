// Writes all stored values that belong to the player and not to the device: puts them in the store, queues the key
// for the next sync with the game server and remembers its type. Values are read straight from the store.
#pragma once
#include <map>
#include <string>

enum class DATA_TYPE { INT, FLOAT, STRING };

namespace UserDataUtils {
void SetInt(const std::string& key, int value);
void SetFloat(const std::string& key, float value);
void SetString(const std::string& key, const std::string& value);
void DeleteKey(const std::string& key);

using KeyList = std::map<std::string, DATA_TYPE>;
const KeyList& LIST_KEY_IN_GAME();  // every key that was written here, with its latest type
void ReloadListKey();               // drops keys that the store no longer holds
}  // namespace UserDataUtils
