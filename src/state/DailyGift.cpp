#include "state/DailyGift.h"

#include "platform/store/KeyValueStore.h"
#include "state/StoredTime.h"
#include "state/UserDataUtils.h"

namespace {
constexpr const char *LastTaken = "TimeLogin", *NextDay = "DailyBonus";
constexpr int Days = 7;
}  // namespace

int DailyGift::DaysBetween(DateTime last, DateTime now) {
    DateTime newYear{(now.DayNumber() + 1 - now.DayOfYear()) * 86400};
    return last < newYear ? now.DayOfYear() : now.DayOfYear() - last.DayOfYear();
}

DailyGift DailyGift::At(DateTime now, std::optional<DateTime> lastTaken, int nextDay) {
    int missed = lastTaken ? DaysBetween(*lastTaken, now) : 1;
    return {missed > 1 ? 1 : std::clamp(nextDay, 1, Days), missed > 0};
}

DailyGift DailyGift::Current() { return At(Now(), StoredTime(LastTaken), Store().GetInt(NextDay, 1)); }

void DailyGift::Take() const {
    UserDataUtils::SetString(LastTaken, Now().Text());
    UserDataUtils::SetInt(NextDay, day % Days + 1);
}
