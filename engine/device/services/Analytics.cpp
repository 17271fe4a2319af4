/*
 * Appends a line per event to a file, reading the setting at each call, so that a change counts
 * from the next event on.
 */
#include "engine/device/services/Analytics.h"

#include <fstream>

#include "engine/device/Culture.h"
#include "engine/device/DateTime.h"
#include "engine/device/KeyValueStore.h"
#include "engine/time/World.h"

namespace engine {

void LocalAnalytics::LogEvent(std::string_view name) {
  const auto* settings = world.Find<KeyValueStore>();
  if (!settings || settings->GetInt("Analytics") != 1) return;
  // The temporary stream closes at the end of this statement, so the line isn't kept in its
  // buffer.
  std::ofstream(file, std::ios::app)
      << Culture::Invariant().Format(DateTime::Now()) << " " << name << "\n";
}

}  // namespace engine
