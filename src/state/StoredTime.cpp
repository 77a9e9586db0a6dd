#include "state/StoredTime.h"

#include <algorithm>
#include <limits>

#include "platform/store/KeyValueStore.h"
#include "state/UserDataUtils.h"

std::optional<DateTime> StoredTime(const std::string& key) {
    std::string text = Store().GetString(key, "a number");
    if (!Store().HasKey(key) || text.empty()) return {};
    DateTime now = Now();
    auto time = DateTime::Parse(text);
    if (time && *time <= now) return time;
    if (UserDataUtils::LIST_KEY_IN_GAME().contains(key)) UserDataUtils::SetString(key, now.Text());
    else Store().SetString(key, now.Text());  // belongs to the device
    return now;
}

DateTime StoredEnd(const std::string& key) {
    return DateTime::Parse(Store().GetString(key)).value_or(DateTime());
}

int SecondsToEnd(const std::string& key) {
    constexpr int64_t Most = std::numeric_limits<int>::max();
    return static_cast<int>(std::clamp<int64_t>(StoredEnd(key) - Now(), 0, Most));
}
