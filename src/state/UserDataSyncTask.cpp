#include "state/UserDataSyncTask.h"

#include <algorithm>
#include <cmath>
#include <span>
#include <stdexcept>
#include <utility>
#include <variant>

#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/net/Digest.h"
#include "platform/storage/KeyValueStore.h"
#include "state/Restaurants.h"
#include "state/UserDataUtils.h"

UserDataSyncTaskState UserDataSyncTask;

namespace {
using Value = std::variant<int, float, std::string>;

// Keys with these prefixes stay on the device; some are followed by the game's version.
constexpr std::string_view KeyIgnoreSync[] = {
    "dataName",        "VersionDB",      "PATH_DATABASE", "Bundle",           "GR_Bundle", "SYNC_USER_ID",
    "SYNC_LOGIN_TYPE", "SYNC_DEVICE_ID", "SYNC_USERNAME", "LIST_KEY_IN_GAME", "GiftCode_", "Ordered_"};

// Keys that restoring a save doesn't delete, although some of them are synced: the consent to the privacy policy,
// the settings, the social login and its gift, whether a purchase has ended the ads between levels, whether the
// first start was reported, and the messages of the test friends.
constexpr std::string_view KeptKeys[] = {"FirstInteraction",
                                         "START_VERSION",
                                         "SetCurrentLanguage",
                                         "MusicVol",
                                         "SoundVol",
                                         "OpenNotifi",
                                         "fb_id",
                                         "fb_name",
                                         "LoginGiftDue",
                                         "NoAds",
                                         "TestFriendsPost"};

// Keys that don't count as progress: settings, and values that the game writes by itself, such as dates and counters
// for offers and analytics, server responses, screens already seen, the number of days played ("ScoreType1"), and
// hearts, which come back with time.
constexpr std::string_view NonProgressKeys[] = {"TIME_PLAY",
                                                "ScoreType1",
                                                "FreeSpin",
                                                "PlayerHeart",
                                                "TimeHeartBar",
                                                "last_cupcake_receive_time",
                                                "OpenPiggy",
                                                "Buy_piggy_bank",
                                                "OpenOffer",
                                                "SHOW_ADS",
                                                "_NumberWinAds",
                                                "MaxAdsEndgameTemp",
                                                "GameLost",
                                                "CountPlayLevel",
                                                "Rate",
                                                "GemConVert",
                                                "onesignal_user_id",
                                                "USERNAME_CLOUD",
                                                "WorldMap",
                                                "Helper",
                                                "MusicVol",
                                                "SoundVol",
                                                "OpenNotifi"};
constexpr std::string_view NonProgressPrefixes[] = {"OpenAchie_",     "Open_Piggy_", "COUNT_DOWN_TIMER",
                                                    "CountDownSPKit", "Showhelper",  "Unlocked: "};

// Keys with these prefixes are stored as float, whatever type they have in a save: the real money that the player
// has spent, times, and outfit bonuses.
constexpr std::string_view LIST_KEY_FORCE_FLOAT[] = {"Money",        "TimeCook", "TimeBurnt",
                                                     "TimeWalkChar", "BBQTime",  "DELTA_"};

bool StartsWithAny(std::span<const std::string_view> prefixes, const std::string& key) {
    return std::ranges::any_of(prefixes, [&](auto prefix) { return key.starts_with(prefix); });
}

Value ToStoredValue(const std::string& key, const Json& value) {
    if (value.IsFloat() || StartsWithAny(LIST_KEY_FORCE_FLOAT, key)) {
        auto number = static_cast<float>(value.Number(NAN));
        if (!std::isfinite(number)) throw std::runtime_error(key + " is not a number");
        return number;
    }
    if (!value.IsInteger()) return value.Text();
    if (value.Int() != static_cast<int>(value.Int())) throw std::runtime_error(key + " is too large");
    return static_cast<int>(value.Int());
}

// Reads all values of a save. Throws if any of them is invalid, so that a save is never restored in part.
// An empty text or "null" is a valid save without values.
std::vector<std::pair<std::string, Value>> ParseSave(const std::string& save) {
    Json parsed = Json::Parse(save);
    bool isEmpty = save.find_first_not_of(" \t\r\n") == std::string::npos || save == "null";
    if (!parsed.IsObject() && !isEmpty) throw std::runtime_error("it is not a JSON object");
    std::vector<std::pair<std::string, Value>> values;
    for (auto& [key, value] : parsed.Fields())
        if (!UserDataSyncTaskState::IsDeviceKey(key) && !value.IsNull())
            values.emplace_back(key, ToStoredValue(key, value));
    return values;
}

void ClearProgress() {
    for (const std::string& key : Storage().Keys())
        if (!UserDataSyncTaskState::SurvivesRestore(key)) Storage().DeleteKey(key);
    UserDataUtils::ReloadListKey();
    UserDataSyncTask = {};  // drops unsent changes of the old progress
}

// Writes a restored value, which also queues it for the next sync.
struct WriteValue {
    const std::string& key;
    void operator()(int value) const { UserDataUtils::SetInt(key, value); }
    void operator()(float value) const { UserDataUtils::SetFloat(key, value); }
    void operator()(const std::string& value) const { UserDataUtils::SetString(key, value); }
};
}  // namespace

bool UserDataSyncTaskState::IsDeviceKey(const std::string& key) { return StartsWithAny(KeyIgnoreSync, key); }

bool UserDataSyncTaskState::SurvivesRestore(const std::string& key) {
    return IsDeviceKey(key) || std::ranges::count(KeptKeys, key) > 0;
}

bool UserDataSyncTaskState::IsProgressKey(const std::string& key) {
    // Food keys say which foods were introduced. The game writes them when a level starts, so they aren't progress.
    auto isFoodKey = [&](const Restaurant& restaurant) { return key.starts_with(restaurant.foodKeyPrefix); };
    return !IsDeviceKey(key) && !std::ranges::count(NonProgressKeys, key) &&
           !StartsWithAny(NonProgressPrefixes, key) && std::ranges::none_of(Restaurants, isFoodKey);
}

void UserDataSyncTaskState::AddSyncKey(const std::string& key, const Json& value) {
    if (IsDeviceKey(key)) return;
    std::erase(KeyNeedDelSync, key);
    DataNeedSync.Set(key, value);
}

void UserDataSyncTaskState::DeleteSyncKey(const std::string& key) {
    Json::Object changes = DataNeedSync.Fields();
    std::erase_if(changes, [&](auto& change) { return change.first == key; });
    DataNeedSync = std::move(changes);
    KeyNeedDelSync.push_back(key);
}

Json UserDataSyncTaskState::GetAllDataSync() {
    UserDataUtils::ReloadListKey();
    Json::Object all;
    for (auto& [key, type] : UserDataUtils::LIST_KEY_IN_GAME()) {
        if (IsDeviceKey(key)) continue;
        if (type == DATA_TYPE::INT) all.emplace_back(key, Storage().GetInt(key));
        if (type == DATA_TYPE::FLOAT) all.emplace_back(key, double{Storage().GetFloat(key)});
        if (type == DATA_TYPE::STRING) all.emplace_back(key, Storage().GetString(key));
    }
    return all;
}

bool UserDataSyncTaskState::IsUsableSave(const std::string& save) try {
    return !ParseSave(save).empty();
} catch (const std::exception&) {
    return false;
}

bool UserDataSyncTaskState::ForceUseDataFromServer(const std::string& save, int clearAllOldData) try {
    auto values = ParseSave(save);
    Storage().Batch([&] {
        if (clearAllOldData == 1) ClearProgress();  // the server sends this number: 1 means yes
        for (auto& [key, value] : values) std::visit(WriteValue{key}, value);
    });
    Log("ForceUseDataFromServer finished ");
    return true;
} catch (const std::exception& error) {
    LogWarning(std::string("cannot restore the saved game from the server: ") + error.what());
    return false;
}

StoredValues UserDataSyncTaskState::ReplaceProgress(StoredValues values, const std::string& save) {
    std::erase_if(values, [](const auto& entry) { return !SurvivesRestore(entry.first); });
    const auto* listedKeys = std::get_if<std::string>(&values[KeyTypesKey]);
    Json types = Json::Parse(listedKeys ? *listedKeys : "");  // ReloadListKey() drops the keys that are gone
    for (auto& [key, value] : ParseSave(save)) {
        std::visit([&](const auto& typed) { values[key] = typed; }, value);
        types.Set(key, static_cast<int>(value.index()));  // as in DATA_TYPE
    }
    values[KeyTypesKey] = types.Serialize();
    return values;
}

std::string UserDataSyncTaskState::GetUserID() { return std::to_string(Storage().GetInt(ServerPlayerIdKey)); }
std::string UserDataSyncTaskState::GetUserFullName() { return Storage().GetString(SocialNameKey); }
std::string UserDataSyncTaskState::GetUserNameCloud() { return Storage().GetString(SyncedSocialNameKey); }
std::string UserDataSyncTaskState::GetLoginType() { return std::to_string(Storage().GetInt(LoginTypeKey)); }

// The server's "user name" is an id: that of the social network or, without a login, that of the device.
std::string UserDataSyncTaskState::GetUserName() {
    return Storage().HasKey(ServerUserNameKey) ? Storage().GetString(ServerUserNameKey) : GetDeviceID();
}

std::string UserDataSyncTaskState::GetDeviceID() {
    return Storage().HasKey("SYNC_DEVICE_ID") ? Storage().GetString("SYNC_DEVICE_ID")
                                              : CreateNewDeviceID(TheDevice().Id());
}

std::string UserDataSyncTaskState::CreateNewDeviceID(const std::string& platformId) {
    bool isUsable = platformId.find_first_not_of(" \t\r\n") != std::string::npos;
    // Some devices have one of these placeholders instead of an id.
    for (const char* placeholder : {"Default", "=", "AndroidDefault"}) isUsable &= platformId != placeholder;
    if (isUsable) return platformId;
    std::string id = GetOSType() + NewUuid();
    UserDataUtils::SetString("SYNC_DEVICE_ID", id);  // not synced, see KeyIgnoreSync
    return id;
}
