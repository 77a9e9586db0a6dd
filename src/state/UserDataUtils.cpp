#include "state/UserDataUtils.h"

#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/store/KeyValueStore.h"
#include "state/UserDataSyncTask.h"

namespace {
using UserDataUtils::KeyList;

constexpr const char* ListKey = "LIST_KEY_IN_GAME";

// The list lives in the store. This is what its text says, read anew whenever another text stands there, so
// that a wipe of the store or a batch taken back needs no second step here.
struct {
    std::string text;
    KeyList keys;
} parsed;

const KeyList& Keys() {
    std::string text = Store().GetString(ListKey);
    if (text == parsed.text) return parsed.keys;
    parsed.text = text;
    Json list = Json::Parse(text);
    if (!text.empty() && !list.IsObject()) {
        LogWarning("the list of stored keys is damaged");
        return parsed.keys;
    }
    parsed.keys.clear();
    for (auto& [key, type] : list.Fields())
        if (type.Int(-1) >= 0 && type.Int() <= 2) parsed.keys[key] = static_cast<DATA_TYPE>(type.Int());
    return parsed.keys;
}

void Write(KeyList keys) {
    Json::Object list;
    for (auto& [key, type] : keys) list.emplace_back(key, static_cast<int>(type));
    parsed = {Json(std::move(list)).Write(), std::move(keys)};
    Store().SetString(ListKey, parsed.text);
}

void Remember(const std::string& key, DATA_TYPE type, const Json& value) {
    UserDataSyncTask.AddSyncKey(key, value);
    const KeyList& keys = Keys();
    if (auto known = keys.find(key); known != keys.end() && known->second == type) return;
    KeyList more = keys;
    more[key] = type;
    Write(std::move(more));
}
}  // namespace

void UserDataUtils::SetInt(const std::string& key, int value) {
    Store().SetInt(key, value);
    Remember(key, DATA_TYPE::INT, value);
}

void UserDataUtils::SetFloat(const std::string& key, float value) {
    Store().SetFloat(key, value);
    Remember(key, DATA_TYPE::FLOAT, double{value});
}

void UserDataUtils::SetString(const std::string& key, const std::string& value) {
    Store().SetString(key, value);
    Remember(key, DATA_TYPE::STRING, value);
}

void UserDataUtils::DeleteKey(const std::string& key) {
    Store().DeleteKey(key);
    UserDataSyncTask.DeleteSyncKey(key);
    if (!Keys().contains(key)) return;
    KeyList fewer = Keys();
    fewer.erase(key);
    Write(std::move(fewer));
}

const KeyList& UserDataUtils::LIST_KEY_IN_GAME() { return Keys(); }

void UserDataUtils::ReloadListKey() {
    KeyList held = Keys();
    std::erase_if(held, [](const auto& entry) { return !Store().HasKey(entry.first); });
    if (held != Keys() || !Store().HasKey(ListKey)) Write(std::move(held));
}
