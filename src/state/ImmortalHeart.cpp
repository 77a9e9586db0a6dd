#include "state/ImmortalHeart.h"

#include "platform/store/KeyValueStore.h"
#include "state/StoredTime.h"
#include "state/UserDataUtils.h"

namespace {
constexpr const char *Start = "ImmortalHeart", *Minutes = "TimeImmortalHeart";

// None if no time runs.
std::optional<DateTime> RunningUntil() {
    bool isAhead = DateTime::Parse(Store().GetString(Start)) > Now();  // the clock was: such a gift gives nothing
    auto start = isAhead ? std::nullopt : StoredTime(Start);
    if (!start) return {};
    DateTime end = *start + int64_t{60} * Store().GetInt(Minutes, 30);
    return end < Now() ? std::nullopt : std::optional(end);
}
}  // namespace

void AddTimeInfinity(int minutes) {
    auto running = RunningUntil();
    if (running && *running > Now() + int64_t{60} * minutes) return;
    Store().Batch([&] {
        UserDataUtils::SetString(Start, Now().Text());
        UserDataUtils::SetInt(Minutes, minutes);
    });
}

bool CheckImmortalHeart() { return RunningUntil().has_value(); }

int SecondsOfImmortalHeart() {
    auto end = RunningUntil();
    return end ? static_cast<int>(*end - Now()) : 0;
}
