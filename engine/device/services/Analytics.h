#pragma once

#include <filesystem>
#include <string_view>

namespace engine {

class World;

// Counts what players do, by the names of events. Nothing that goes wrong here reaches the game.
class Analytics {
 public:
  virtual ~Analytics() = default;
  virtual void LogEvent(std::string_view name) = 0;
};

// Writes a line for each event into a file, which never leaves the device. Only when the setting
// "Analytics" is 1.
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
