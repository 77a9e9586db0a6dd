#include "state/UserDataUtils.h"

#include <utility>

#include "platform/base/Calendar.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/storage/KeyValueStore.h"
#include "state/UserDataSyncTask.h"

namespace {
using UserDataUtils::KeyTypes;

// A parsed copy of the list stored under KeyTypesKey. Keys() parses the list again whenever the stored text has changed,
// for example because the storage was wiped or a batch was rolled back.
struct {
    std::string text;
    KeyTypes keys;
} parsed;

void StoreListText(std::string text) { Storage().SetString(KeyTypesKey, parsed.text = std::move(text)); }

void StoreParsedKeys() {
    Json::Object list;
    for (auto& [key, type] : parsed.keys) list.emplace_back(key, static_cast<int>(type));
    StoreListText(Json(std::move(list)).Serialize());
}

KeyTypes& Keys() {
    std::string text = Storage().GetString(KeyTypesKey);
    if (text == parsed.text) return parsed.keys;
    Json list = Json::Parse(text);
    if (!text.empty() && !list.IsObject()) {
        LogWarning("the stored list of keys is damaged and will be rewritten");
        StoreParsedKeys();
        return parsed.keys;
    }
    parsed = {text, {}};
    constexpr int LastType = static_cast<int>(DATA_TYPE::STRING);
    for (auto& [key, type] : list.Fields())  // leaves out keys whose type isn't a DATA_TYPE
        if (type.Int(-1) >= 0 && type.Int() <= LastType)
            parsed.keys[key] = static_cast<DATA_TYPE>(type.Int());
    return parsed.keys;
}

// Changing a key that records progress updates the time when the player last made progress.
void UpdateLastPlayed(const std::string& key) {
    if (!UserDataSyncTaskState::IsProgressKey(key)) return;
    std::string time = Now().ToString();
    // Keeps only the digits: "20260131182005".
    std::erase_if(time, [](char c) { return c < '0' || c > '9'; });
    Storage().SetString(LastPlayedKey, time);
}

void RecordWrite(const std::string& key, DATA_TYPE type, const Json& value) {
    UpdateLastPlayed(key);
    UserDataSyncTask.AddSyncKey(key, value);
    KeyTypes& keys = Keys();
    auto [entry, isNew] = keys.try_emplace(key, type);
    // Appends a new key to the stored text. Writing the whole list each time would be slow when a saved game with
    // hundreds of keys is restored. The first key needs no comma, so the whole list is written for it.
    if (isNew && keys.size() > 1 && parsed.text.ends_with('}')) {
        std::string text = parsed.text.substr(0, parsed.text.size() - 1);
        return StoreListText(text + "," + Json(key).Serialize() + ":" +
                             std::to_string(static_cast<int>(type)) + "}");
    }
    if (!isNew && entry->second == type) return;
    entry->second = type;
    StoreParsedKeys();
}
}  // namespace

void UserDataUtils::SetInt(const std::string& key, int value) {
    Storage().SetInt(key, value);
    RecordWrite(key, DATA_TYPE::INT, value);
}

void UserDataUtils::SetFloat(const std::string& key, float value) {
    Storage().SetFloat(key, value);
    RecordWrite(key, DATA_TYPE::FLOAT, double{value});
}

void UserDataUtils::SetString(const std::string& key, const std::string& value) {
    Storage().SetString(key, value);
    RecordWrite(key, DATA_TYPE::STRING, value);
}

void UserDataUtils::DeleteKey(const std::string& key) {
    Storage().DeleteKey(key);
    UserDataSyncTask.DeleteSyncKey(key);
    if (Keys().erase(key)) {
        UpdateLastPlayed(key);
        StoreParsedKeys();
    }
}

const KeyTypes& UserDataUtils::LIST_KEY_IN_GAME() { return Keys(); }

void UserDataUtils::ReloadListKey() {
    auto isGone = [](const auto& entry) { return !Storage().HasKey(entry.first); };
    if (std::erase_if(Keys(), isGone) || !Storage().HasKey(KeyTypesKey)) StoreParsedKeys();
}
