// The writer of every stored value that belongs to the player and not to the device: it writes the store, queues the
// key for the next sync with the game server and remembers its kind.
#pragma once
#include <string>

namespace UserDataUtils {
void SetInt(const std::string& key, int value);
void SetFloat(const std::string& key, float value);
void SetString(const std::string& key, const std::string& value);
void DeleteKey(const std::string& key);
}  // namespace UserDataUtils
