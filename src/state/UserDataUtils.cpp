#include "state/UserDataUtils.h"

#include "platform/store/KeyValueStore.h"

void UserDataUtils::SetInt(const std::string& key, int value) { Store().SetInt(key, value); }
void UserDataUtils::SetFloat(const std::string& key, float value) { Store().SetFloat(key, value); }
void UserDataUtils::SetString(const std::string& key, const std::string& value) {
    Store().SetString(key, value);
}
void UserDataUtils::DeleteKey(const std::string& key) { Store().DeleteKey(key); }
