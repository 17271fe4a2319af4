// The device's local time in the units that are saved, and the calendar of weekly events.
#pragma once

#include <cstdint>
#include <string>

#include "engine/device/DateTime.h"

namespace game {

// 100 nanoseconds each.
std::int64_t CurrentTicks();
// Coarse: one unit is 2^23 ticks, 0.8388608 s. Saved cooldowns count in it.
std::int64_t CurrentTime();
// Whether more than so many of them have gone by since a saved time. One that lies ahead comes from
// a clock that has been put right since, and counts as long past.
bool HavePassed(std::int64_t units, std::int64_t since);

// Whole seconds since the first day of the year 1. Network time and its events count in them.
std::int64_t ToLongSeconds(engine::DateTime time);
// The first such day from this one's date on, at 0:00; it may be this very day.
engine::DateTime FindNearestDayOfWeek(engine::DateTime from, engine::DayOfWeek day);

// 27:05:09; hours don't end at 24.
std::string ToHoursString(std::int64_t seconds);

}  // namespace game
