#include "state/ImmortalHeart.h"

#include "platform/base/Calendar.h"
#include "platform/storage/KeyValueStore.h"
#include "state/UserDataUtils.h"

namespace {
constexpr const char *StartKey = "ImmortalHeart", *MinutesKey = "TimeImmortalHeart";

// When the unlimited hearts end; nullopt if hearts aren't unlimited now. A start in the future doesn't count,
// because the device's clock was wrong when it was stored.
std::optional<DateTime> UnlimitedUntil() {
    auto start = DateTime::Parse(Storage().GetString(StartKey));
    if (!start || *start > Now()) return {};
    DateTime end = *start + int64_t{60} * Storage().GetInt(MinutesKey, 30);
    return end < Now() ? std::nullopt : std::optional(end);
}
}  // namespace

void AddTimeInfinity(int minutes) {
    auto currentEnd = UnlimitedUntil();
    if (currentEnd && *currentEnd > Now() + int64_t{60} * minutes) return;
    Storage().Batch([&] {
        UserDataUtils::SetString(StartKey, Now().ToString());
        UserDataUtils::SetInt(MinutesKey, minutes);
    });
}

int UnlimitedHeartMinutes(int minutes) {
    // AddTimeInfinity() counts from now, so a shorter reward starts the running period again at its full length.
    return UnlimitedUntil() ? std::max(minutes, Storage().GetInt(MinutesKey)) : minutes;
}

bool CheckImmortalHeart() { return UnlimitedUntil().has_value(); }

int UnlimitedHeartSecondsLeft() {
    auto end = UnlimitedUntil();
    return end ? static_cast<int>(*end - Now()) : 0;
}
