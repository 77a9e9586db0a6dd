/*
 * Converts between calendar fields and seconds with the UTC functions gmtime_r and timegm,
 * although the seconds are local time, so that no zone offset is applied twice. Only Now()
 * consults the device's time zone, and a clock set with SetClock() replaces that path entirely.
 */
#include "platform/base/Calendar.h"

#include <cstdio>
#include <ctime>
#include <utility>

namespace {
std::function<DateTime()> customClock;

std::tm Parts(DateTime time) {
    std::time_t seconds = time.seconds;
    std::tm parts{};
    gmtime_r(&seconds, &parts);  // not localtime_r: the seconds are local time already
    return parts;
}
}

int DateTime::DayOfYear() const { return Parts(*this).tm_yday + 1; }

std::string DateTime::ToString() const {
    std::tm parts = Parts(*this);
    char text[32];
    std::strftime(text, sizeof text, "%Y-%m-%d %H:%M:%S", &parts);
    return text;
}

DateTime DateTime::Of(int year, int month, int day, int hour, int minute, int second) {
    std::tm parts{};
    parts.tm_year = year - 1900;
    parts.tm_mon = month - 1;
    parts.tm_mday = day;
    parts.tm_hour = hour;
    parts.tm_min = minute;
    parts.tm_sec = second;
    return {timegm(&parts)};
}

std::optional<DateTime> DateTime::Parse(const std::string& text) {
    int year, month, day, hour, minute, second;
    if (std::sscanf(text.c_str(), "%4d-%2d-%2d %2d:%2d:%2d", &year, &month, &day, &hour, &minute, &second) != 6)
        return {};
    DateTime time = Of(year, month, day, hour, minute, second);
    // timegm turns 31 February 2026 into 3 March, so the text written back differs from the input.
    if (time.ToString() != text) return {};  // an impossible date such as 31 February, or trailing characters
    return time;
}

DateTime Now() {
    if (customClock) return customClock();
    std::time_t now = std::time(nullptr);
    std::tm parts{};
    localtime_r(&now, &parts);
    // At UTC+2, tm_gmtoff is 7200, so 12:00 UTC is stored as 14:00.
    return {static_cast<int64_t>(now) + parts.tm_gmtoff};
}

void SetClock(std::function<DateTime()> clock) { customClock = std::move(clock); }
