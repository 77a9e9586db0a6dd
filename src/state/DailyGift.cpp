#include "state/DailyGift.h"

#include <algorithm>

#include "platform/storage/KeyValueStore.h"
#include "state/StoredTime.h"
#include "state/UserDataUtils.h"

namespace {
constexpr const char* NextDayKey = "DailyBonus";
constexpr int DaysInCalendar = 7;
}  // namespace

int DailyGift::DaysThisYearSince(DateTime last, DateTime now) {
    // A gift taken in an earlier year counts as taken on 31 December.
    DateTime newYear{(now.DaysSince1970() + 1 - now.DayOfYear()) * SecondsPerDay};
    return last < newYear ? now.DayOfYear() : now.DayOfYear() - last.DayOfYear();
}

DailyGift DailyGift::At(DateTime now, std::optional<DateTime> lastTaken, int nextDay) {
    // A new player's first gift is due at once.
    int daysSince = lastTaken ? DaysThisYearSince(*lastTaken, now) : 1;
    return {.day = daysSince > 1 ? 1 : std::clamp(nextDay, 1, DaysInCalendar), .isAvailable = daysSince > 0};
}

DailyGift DailyGift::Current() {
    return At(Now(), StoredTime(LastTakenKey), Storage().GetInt(NextDayKey, 1));
}

void DailyGift::MarkTaken() const {
    UserDataUtils::SetString(LastTakenKey, Now().ToString());
    UserDataUtils::SetInt(NextDayKey, day % DaysInCalendar + 1);
}
