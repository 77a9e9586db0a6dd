#include "state/StoredTime.h"

#include <algorithm>

#include "platform/base/ClampToInt.h"
#include "platform/storage/KeyValueStore.h"

namespace {
// Returns `time`, which was read from `key`. If it is unreadable or in the future, returns when the game first
// noticed this. The value of `key` isn't changed, because the clock may be the one that is wrong.
DateTime PastTime(const std::string& key, std::optional<DateTime> time) {
    const DateTime now = Now();
    const std::string noteKey = key + "_noticed";
    if (time && *time <= now) {
        Storage().DeleteKey(noteKey);
        return *time;
    }
    // A note belongs to one value: "2031-01-01 00:00:00 noticed 2026-06-01 12:00:00".
    const std::string noteStart = Storage().GetString(key) + " noticed ", note = Storage().GetString(noteKey);
    auto noticed = DateTime::Parse(note.starts_with(noteStart) ? note.substr(noteStart.size()) : "");
    if (noticed && *noticed <= now) return *noticed;
    Storage().SetString(noteKey, noteStart + now.ToString());
    return now;
}
}  // namespace

std::optional<DateTime> StoredTime(const std::string& key) {
    if (!Storage().HasKey(key)) return {};
    // If the key holds a number, GetString() returns this default, which can't be parsed as a time.
    std::string text = Storage().GetString(key, "unreadable");
    if (text.empty()) return {};
    return PastTime(key, DateTime::Parse(text));
}

int SecondsUntilEnd(const std::string& key, int64_t durationSeconds) {
    auto end = DateTime::Parse(Storage().GetString(key));
    if (!end) return 0;
    DateTime start = PastTime(key, *end + -durationSeconds);
    return std::max(0, ClampToInt(start + durationSeconds - Now()));
}
