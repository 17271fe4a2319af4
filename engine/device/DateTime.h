#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string_view>

#include "engine/content/Enum.h"

namespace engine {

ENGINE_ENUM(DayOfWeek, int, Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday);

// A date and time of day without a time zone, as a calendar and a clock on the wall show them.
// Stored as the number of ticks (100 nanoseconds) since the first day of the year 1.
class DateTime {
 public:
  static constexpr std::int64_t ticksPerSecond = 10'000'000;
  static constexpr std::int64_t ticksPerDay = 24 * 60 * 60 * ticksPerSecond;

  constexpr DateTime() = default;
  constexpr explicit DateTime(std::int64_t ticks_) : ticks(ticks_) {}
  // If the month doesn't have this day, its last day is used.
  DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);

  // The device's local time.
  static DateTime Now();
  // Makes Now() always return this time, for tests. With std::nullopt, Now() returns the real time
  // again.
  static void SetNow(std::optional<DateTime> moment);

  // Reads a text such as "2024-03-05T07:08:09", and ignores what follows. Empty if the text has
  // another form, or if there is no such date or time.
  static std::optional<DateTime> Parse(std::string_view text);

  constexpr std::int64_t Ticks() const { return ticks; }
  int Year() const;
  int Month() const;  // 1 to 12
  int Day() const;    // 1 to 31
  engine::DayOfWeek DayOfWeek() const;
  // The same day at 0:00.
  constexpr DateTime Date() const { return DateTime(ticks - ticks % ticksPerDay); }

  constexpr DateTime AddDays(int days) const { return DateTime(ticks + days * ticksPerDay); }
  constexpr DateTime AddSeconds(std::int64_t seconds) const {
    return DateTime(ticks + seconds * ticksPerSecond);
  }
  constexpr auto operator<=>(const DateTime&) const = default;

 private:
  std::int64_t ticks = 0;
};

// How many seconds this device has spent in standby since it was started. The lengths of the game's
// frames don't include that time.
std::int64_t SecondsSlept();

}  // namespace engine
