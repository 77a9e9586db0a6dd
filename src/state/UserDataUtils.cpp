#include "state/UserDataUtils.h"

#include "platform/base/Calendar.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/storage/KeyValueStore.h"
#include "state/UserDataSyncTask.h"

namespace {
using UserDataUtils::KeyList;

constexpr const char* ListKey = "LIST_KEY_IN_GAME";

// The list lives in the store; this is the parsed copy. It is parsed again whenever the stored text has changed, so
// nothing needs to be done here when the store is wiped or a batch is rolled back.
struct {
    std::string text;
    KeyList keys;
} parsed;

void Write(std::string text) { Storage().SetString(ListKey, parsed.text = std::move(text)); }

void WriteAll() {
    Json::Object list;
    for (auto& [key, type] : parsed.keys) list.emplace_back(key, static_cast<int>(type));
    Write(Json(std::move(list)).Write());
}

KeyList& Keys() {
    std::string text = Storage().GetString(ListKey);
    if (text == parsed.text) return parsed.keys;
    Json list = Json::Parse(text);
    if (!text.empty() && !list.IsObject()) {
        LogWarning("the list of stored keys is damaged");
        WriteAll();
        return parsed.keys;
    }
    parsed = {text, {}};
    for (auto& [key, type] : list.Fields())
        if (type.Int(-1) >= 0 && type.Int() <= 2) parsed.keys[key] = static_cast<DATA_TYPE>(type.Int());
    return parsed.keys;
}

void RecordPlayTime(const std::string& key) {
    if (!UserDataSyncTaskState::IsPlayerProgress(key)) return;
    std::string time = Now().Text();
    std::erase_if(time, [](char c) { return c < '0' || c > '9'; });
    Storage().SetString(LastPlayed, time);
}

void Register(const std::string& key, DATA_TYPE type, const Json& value) {
    RecordPlayTime(key);
    UserDataSyncTask.AddSyncKey(key, value);
    KeyList& keys = Keys();
    auto [entry, isNew] = keys.try_emplace(key, type);
    // Only appends a new key, because taking over a saved game brings hundreds.
    if (isNew && keys.size() > 1 && parsed.text.ends_with('}')) {
        std::string text = parsed.text.substr(0, parsed.text.size() - 1);
        return Write(text + "," + Json(key).Write() + ":" + std::to_string(static_cast<int>(type)) + "}");
    }
    if (!isNew && entry->second == type) return;
    entry->second = type;
    WriteAll();
}
}  // namespace

void UserDataUtils::SetInt(const std::string& key, int value) {
    Storage().SetInt(key, value);
    Register(key, DATA_TYPE::INT, value);
}

void UserDataUtils::SetFloat(const std::string& key, float value) {
    Storage().SetFloat(key, value);
    Register(key, DATA_TYPE::FLOAT, double{value});
}

void UserDataUtils::SetString(const std::string& key, const std::string& value) {
    Storage().SetString(key, value);
    Register(key, DATA_TYPE::STRING, value);
}

void UserDataUtils::DeleteKey(const std::string& key) {
    Storage().DeleteKey(key);
    UserDataSyncTask.DeleteSyncKey(key);
    if (Keys().erase(key)) RecordPlayTime(key), WriteAll();
}

const KeyList& UserDataUtils::LIST_KEY_IN_GAME() { return Keys(); }

void UserDataUtils::ReloadListKey() {
    auto isGone = [](const auto& entry) { return !Storage().HasKey(entry.first); };
    if (std::erase_if(Keys(), isGone) || !Storage().HasKey(ListKey)) WriteAll();
}
