// Dates and the wall clock of the player's device. All date logic calls Now(), so tests can control the time
// with SetClock().
#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>

inline constexpr int64_t SecondsPerDay = 86400;

struct DateTime {
    // Since 1970, in local time (not UTC), so that finding the calendar day needs no time zone.
    int64_t seconds = 0;

    int DayOfYear() const;  // 1 to 366
    // Grows by one at each local midnight. The formula also rounds down before 1970.
    int64_t DaysSince1970() const {
        return (seconds - (seconds % SecondsPerDay + SecondsPerDay) % SecondsPerDay) / SecondsPerDay;
    }
    std::string ToString() const;  // "2026-03-01 18:05:09"

    static std::optional<DateTime> Parse(const std::string& text);  // nullopt unless ToString() could return it
    static DateTime Of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);

    friend auto operator<=>(const DateTime&, const DateTime&) = default;
    friend DateTime operator+(DateTime time, int64_t addedSeconds) { return {time.seconds + addedSeconds}; }
    friend int64_t operator-(DateTime a, DateTime b) { return a.seconds - b.seconds; }  // in seconds
};

DateTime Now();
void SetClock(std::function<DateTime()> clock);  // nullptr restores the device's own clock
