/*
 * Turns clock readings and dates into the units, weekdays and texts that the game uses.
 */
#include "game/foundation/Dates.h"

#include "game/foundation/Texts.h"

namespace game {

std::int64_t CurrentTicks() { return engine::DateTime::Now().Ticks(); }
std::int64_t CurrentTime() { return CurrentTicks() >> 23; }
bool HavePassed(std::int64_t units, std::int64_t since) {
  const std::int64_t gone = CurrentTime() - since;
  // The limit itself doesn't count as passed: with 10 units since 100, the result is false at 110
  // and true at 111.
  return gone < 0 || gone > units;
}

std::int64_t ToLongSeconds(engine::DateTime time) {
  return time.Ticks() / engine::DateTime::ticksPerSecond;
}

engine::DateTime FindNearestDayOfWeek(engine::DateTime from, engine::DayOfWeek day) {
  engine::DateTime date = from.Date();
  while (date.DayOfWeek() != day) date = date.AddDays(1);
  return date;
}

std::string ToHoursString(std::int64_t seconds) {
  // For example, 97509 seconds give 27 hours, 5 minutes and 9 seconds.
  return Format("{0}:{1:00}:{2:00}", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

}  // namespace game
