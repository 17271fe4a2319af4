/*
 * Turns a measured time into text and hands it to printTo. Dispose fixes elapsed on its first call
 * and clears isRunning, so the destructor doesn't print a second time.
 */
#include "game/devtools/SimpleStopwatch.h"

#include <cstdio>

#include "engine/object/Log.h"

namespace game::Testing {

SimpleStopwatch::SimpleStopwatch(std::string ownName)
    : SimpleStopwatch(std::move(ownName), &engine::LogInfo) {}

void SimpleStopwatch::Dispose() {
  if (isRunning) elapsed = Clock::now() - start;
  isRunning = false;
  if (printTo) printTo(name + " " + ToString(elapsed));
}

std::string SimpleStopwatch::ToString(Clock::duration time) {
  using Ticks = std::chrono::duration<long long, std::ratio<1, 10'000'000>>;
  // A tick is 100 nanoseconds, which gives the seven digits of the fraction; anything finer is cut
  // off. 90.5 seconds are 905,000,000 ticks, shown as 00:01:30.5000000.
  const std::chrono::hh_mm_ss parts(std::chrono::duration_cast<Ticks>(time));
  const auto hours = parts.hours().count();
  char text[60];
  const int length = std::snprintf(text, sizeof(text), "%02ld:%02ld:%02ld", hours % 24,
                                   parts.minutes().count(), parts.seconds().count());
  std::string shown(text, static_cast<std::size_t>(length));
  // 51 hours leave 51 % 24 = 3 for the clock and 51 / 24 = 2 days in front.
  if (hours >= 24) shown.insert(0, std::to_string(hours / 24) + ".");
  if (const long long fraction = parts.subseconds().count()) {
    std::snprintf(text, sizeof(text), ".%07lld", fraction);
    shown += text;
  }
  return shown;
}

}  // namespace game::Testing
