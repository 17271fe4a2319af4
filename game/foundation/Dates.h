// The device's local time in the units that save files use, and the calendar for weekly events.
#pragma once

#include <cstdint>
#include <string>

#include "engine/device/DateTime.h"

namespace game {

// The time in ticks of 100 nanoseconds.
std::int64_t CurrentTicks();
// The time in units of 2^23 ticks, which is 0.8388608 s. Cooldowns are saved in these units.
std::int64_t CurrentTime();
// Whether more than this number of units (see CurrentTime) has passed since a saved time. A saved
// time in the future also counts as long past: the device's clock was wrong then, and has been
// corrected.
bool HavePassed(std::int64_t units, std::int64_t since);

// Whole seconds since the beginning of the year 1. Network time and the events that depend on it
// use these units.
std::int64_t ToLongSeconds(engine::DateTime time);
// The next date with this weekday, at 0:00. That is the day of `from` itself if the weekday fits.
engine::DateTime FindNearestDayOfWeek(engine::DateTime from, engine::DayOfWeek day);

// Returns a text such as 27:05:09. The hours can go beyond 24.
std::string ToHoursString(std::int64_t seconds);

}  // namespace game
