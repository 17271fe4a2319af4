#include "engine/device/services/Analytics.h"

#include <fstream>

#include "engine/device/Culture.h"
#include "engine/device/DateTime.h"

namespace engine {

void LocalAnalytics::LogEvent(std::string_view name) {
  std::ofstream(file, std::ios::app)
      << Culture::Invariant().Format(DateTime::Now()) << " " << name << "\n";
}

}  // namespace engine
