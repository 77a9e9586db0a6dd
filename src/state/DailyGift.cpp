#include "state/DailyGift.h"

#include "platform/storage/KeyValueStore.h"
#include "state/StoredTime.h"
#include "state/UserDataUtils.h"

namespace {
constexpr const char *LastTakenKey = "TimeLogin", *NextDayKey = "DailyBonus";
constexpr int DaysInCalendar = 7;
}  // namespace

int DailyGift::DaysBetween(DateTime last, DateTime now) {
    // Only the days of the current year count: see the header.
    DateTime newYear{(now.DayNumber() + 1 - now.DayOfYear()) * 86400};
    return last < newYear ? now.DayOfYear() : now.DayOfYear() - last.DayOfYear();
}

DailyGift DailyGift::At(DateTime now, std::optional<DateTime> lastTaken, int nextDay) {
    // A new player's first gift is due at once.
    int daysSince = lastTaken ? DaysBetween(*lastTaken, now) : 1;
    return {daysSince > 1 ? 1 : std::clamp(nextDay, 1, DaysInCalendar), daysSince > 0};
}

DailyGift DailyGift::Current() {
    return At(Now(), StoredTime(LastTakenKey), Storage().GetInt(NextDayKey, 1));
}

void DailyGift::MarkTaken() const {
    UserDataUtils::SetString(LastTakenKey, Now().ToString());
    UserDataUtils::SetInt(NextDayKey, day % DaysInCalendar + 1);
}
