#include "state/ImmortalHeart.h"

#include <algorithm>
#include <cstdint>
#include <optional>

#include "platform/base/Calendar.h"
#include "platform/storage/KeyValueStore.h"
#include "state/UserDataUtils.h"

namespace {
constexpr const char *StartKey = "ImmortalHeart", *MinutesKey = "TimeImmortalHeart";
constexpr int DefaultMinutes = 30;  // for saves that hold only the start

// When the unlimited hearts end; nullopt if hearts aren't unlimited now. A start in the future doesn't count: the
// device's clock may have been set back.
std::optional<DateTime> UnlimitedUntil() {
    auto start = DateTime::Parse(Storage().GetString(StartKey));
    if (!start || *start > Now()) return {};
    DateTime end = *start + int64_t{60} * Storage().GetInt(MinutesKey, DefaultMinutes);
    return end < Now() ? std::nullopt : std::optional(end);
}
}  // namespace

void AddTimeInfinity(int minutes) {
    auto currentEnd = UnlimitedUntil();
    if (currentEnd && *currentEnd > Now() + int64_t{60} * minutes) return;  // already unlimited for longer
    Storage().Batch([&] {
        UserDataUtils::SetString(StartKey, Now().ToString());
        UserDataUtils::SetInt(MinutesKey, minutes);
    });
}

int HeartMinutesToGrant(int rewardMinutes) {
    // MinutesKey holds the full length of the running period, not the time left.
    return UnlimitedUntil() ? std::max(rewardMinutes, Storage().GetInt(MinutesKey)) : rewardMinutes;
}

bool CheckImmortalHeart() { return UnlimitedUntil().has_value(); }

int UnlimitedHeartSecondsLeft() {
    auto end = UnlimitedUntil();
    return end ? static_cast<int>(*end - Now()) : 0;
}
