#pragma once

#include "base/Clock.h"

#include <optional>
#include <string>
#include <string_view>

// A day and time of the calendar. Which zone it is in is the caller's affair.
struct CalendarTime {
    int year = 1, month = 1, day = 1, hour = 0, minute = 0, second = 0;

    static CalendarTime From(Ticks ticks);
    std::optional<Ticks> ToTicks() const; // none when there is no such day or time
};

// A length of time in the parts that people read: 1 day 2 h is days 1, hours 2.
struct TimeSpan {
    Ticks ticks = 0;

    static TimeSpan FromSeconds(double seconds) { return {static_cast<Ticks>(seconds * ticksPerSecond)}; }
    double TotalSeconds() const { return static_cast<double>(ticks) / ticksPerSecond; }
    int Days() const { return static_cast<int>(WholeSeconds() / 86400); }
    int Hours() const { return static_cast<int>(WholeSeconds() / 3600 % 24); }
    int Minutes() const { return static_cast<int>(WholeSeconds() / 60 % 60); }
    int Seconds() const { return static_cast<int>(WholeSeconds() % 60); }

private:
    int64_t WholeSeconds() const { return ticks / ticksPerSecond; }
};

int64_t ToUnixSeconds(Ticks ticks);
Ticks FromUnixSeconds(int64_t seconds);

// Patterns are made of yyyy, MM, dd, HH, mm and ss; "\" takes the next character as it is, and so stands all
// else.
namespace Text {
inline constexpr std::string_view shortDate = "MM/dd/yyyy";
inline constexpr std::string_view dateAndTime = "MM/dd/yyyy HH:mm:ss";

std::string Date(Ticks ticks, std::string_view pattern);
std::optional<Ticks> ToTicks(std::string_view text, std::string_view pattern);
} // namespace Text
