#include "state/StoredTime.h"

#include <algorithm>

#include "platform/base/ClampToInt.h"
#include "platform/storage/KeyValueStore.h"
#include "state/UserDataUtils.h"

std::optional<DateTime> StoredTime(const std::string& key) {
    if (!Storage().HasKey(key)) return {};
    // If the key holds a number, GetString() returns this default, which can't be parsed as a time.
    std::string text = Storage().GetString(key, "unreadable");
    if (text.empty()) return {};
    DateTime now = Now();
    auto time = DateTime::Parse(text);
    if (time && *time <= now) return time;
    // Replaces a time that is unreadable or in the future, so that no wait lasts for ever.
    if (UserDataUtils::LIST_KEY_IN_GAME().contains(key)) UserDataUtils::SetString(key, now.ToString());
    else Storage().SetString(key, now.ToString());  // the key belongs to the device and isn't synced
    return now;
}

DateTime StoredEndTime(const std::string& key) {
    return DateTime::Parse(Storage().GetString(key)).value_or(DateTime());
}

int SecondsUntil(const std::string& key) { return std::max(0, ClampToInt(StoredEndTime(key) - Now())); }
