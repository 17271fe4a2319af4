#pragma once

#include <filesystem>
#include <string_view>

namespace engine {

class World;

// Records what players do, as events with a name. Errors in here never reach the game.
class Analytics {
 public:
  virtual ~Analytics() = default;
  virtual void LogEvent(std::string_view name) = 0;
};

// Writes a line for each event into a file on the device. Nothing is sent anywhere. Only active if
// the value "Analytics" in the KeyValueStore is 1.
class LocalAnalytics : public Analytics {
 public:
  LocalAnalytics(World& ownWorld, std::filesystem::path logFile)
      : world(ownWorld), file(std::move(logFile)) {}
  void LogEvent(std::string_view name) override;

 private:
  World& world;
  std::filesystem::path file;
};

}  // namespace engine
