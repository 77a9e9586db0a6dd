// Writes the stored values that belong to the player, not to the device. Each write goes to local storage, queues
// the key for the next sync with the game server and records the value's type. To read a value, use Storage()
// directly.
#pragma once
#include <map>
#include <string>

enum class DATA_TYPE { INT, FLOAT, STRING };

namespace UserDataUtils {
void SetInt(const std::string& key, int value);
void SetFloat(const std::string& key, float value);
void SetString(const std::string& key, const std::string& value);
void DeleteKey(const std::string& key);

using KeyTypes = std::map<std::string, DATA_TYPE>;
// The keys written by these functions and not deleted since, with their types. Stored as "LIST_KEY_IN_GAME".
const KeyTypes& LIST_KEY_IN_GAME();
void ReloadListKey();  // drops keys that no longer exist in local storage
}  // namespace UserDataUtils
