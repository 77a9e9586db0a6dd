// The writer of every stored value that belongs to the player and not to the device: it writes the store,
// queues the key for the next sync with the game server and remembers its kind. Values are read straight from
// the store.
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
const KeyList& LIST_KEY_IN_GAME();  // every key that was written here, with the kind it was last written with
void ReloadListKey();               // forgets those that the store does not hold any more
}  // namespace UserDataUtils
