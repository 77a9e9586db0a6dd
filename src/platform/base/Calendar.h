// The wall clock of the player's device. Everything that depends on dates asks Now(); a test sets the time.
// All dates the game stores have one text form, "2026-03-01 18:05:09", in local time.
#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>

struct DateTime {
    int64_t seconds = 0;  // local seconds since 1970: differences and calendar days read straight off

    int Day() const;        // 1 to 31
    int DayOfYear() const;  // 1 to 366
    int64_t DayNumber() const { return (seconds - (seconds % 86400 + 86400) % 86400) / 86400; }
    std::string Text() const;

    static std::optional<DateTime> Parse(const std::string& text);  // none unless it has the one text form
    static DateTime Of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);

    friend auto operator<=>(const DateTime&, const DateTime&) = default;
    friend DateTime operator+(DateTime time, int64_t more) { return {time.seconds + more}; }
    friend int64_t operator-(DateTime a, DateTime b) { return a.seconds - b.seconds; }
};

DateTime Now();
void SetNow(std::function<DateTime()> clock);  // nullptr: the device's own clock again
