#include "state/ImmortalHeart.h"

#include "platform/base/Calendar.h"
#include "platform/storage/KeyValueStore.h"
#include "state/UserDataUtils.h"

namespace {
constexpr const char *StartKey = "ImmortalHeart", *MinutesKey = "TimeImmortalHeart";

// The end of the unlimited hearts, if there are any. A start in the future was stored while the device's clock was
// wrong and doesn't count.
std::optional<DateTime> RunningUntil() {
    auto start = DateTime::Parse(Storage().GetString(StartKey));
    if (!start || *start > Now()) return {};
    DateTime end = *start + int64_t{60} * Storage().GetInt(MinutesKey, 30);
    return end < Now() ? std::nullopt : std::optional(end);
}
}  // namespace

void AddTimeInfinity(int minutes) {
    auto running = RunningUntil();
    if (running && *running > Now() + int64_t{60} * minutes) return;
    Storage().Batch([&] {
        UserDataUtils::SetString(StartKey, Now().Text());
        UserDataUtils::SetInt(MinutesKey, minutes);
    });
}

int AtLeastRunningMinutes(int minutes) {
    return RunningUntil() ? std::max(minutes, Storage().GetInt(MinutesKey)) : minutes;
}

bool CheckImmortalHeart() { return RunningUntil().has_value(); }

int SecondsOfImmortalHeart() {
    auto end = RunningUntil();
    return end ? static_cast<int>(*end - Now()) : 0;
}
