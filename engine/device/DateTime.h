#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string_view>

#include "engine/content/Enum.h"

namespace engine {

ENGINE_ENUM(DayOfWeek, int, Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday);

// A date and time of day as a calendar and a clock on the wall show them, without a time zone.
// Counted in ticks of 100 nanoseconds since the first day of the year 1.
class DateTime {
 public:
  static constexpr std::int64_t ticksPerSecond = 10'000'000;
  static constexpr std::int64_t ticksPerDay = 24 * 60 * 60 * ticksPerSecond;

  constexpr DateTime() = default;
  constexpr explicit DateTime(std::int64_t ticks_) : ticks(ticks_) {}
  // A day that its month doesn't have counts as the month's last one.
  DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);

  // The device's local time.
  static DateTime Now();
  // Stops the device's clock at this moment, for tests. None lets it run again.
  static void SetNow(std::optional<DateTime> moment);

  // Reads "2024-03-05T07:08:09"; whatever follows is left out. None when that is no date and time.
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

// For how many seconds this device has slept so far. The frames of a program don't count them.
std::int64_t SecondsSlept();

}  // namespace engine
