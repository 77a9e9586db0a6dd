// Stored on/off settings, which are synced with the game server. 1 means on, every other value off.
#pragma once
#include <string>

#include "platform/storage/KeyValueStore.h"
#include "state/UserDataUtils.h"

namespace PlayerPrefsX {
inline void SetBool(const std::string& key, bool on) { UserDataUtils::SetInt(key, on ? 1 : 0); }
inline bool GetBool(const std::string& key, bool defaultValue) {
    return Storage().GetInt(key, defaultValue) == 1;
}
}  // namespace PlayerPrefsX
