#pragma once

#include <filesystem>
#include <string_view>

namespace engine {

// Counts what players do, by the names of events. Nothing that goes wrong here reaches the game.
class Analytics {
 public:
  virtual ~Analytics() = default;
  virtual void LogEvent(std::string_view name) = 0;
};

// Writes a line for each event into a file, which never leaves the device.
class LocalAnalytics : public Analytics {
 public:
  explicit LocalAnalytics(std::filesystem::path logFile) : file(std::move(logFile)) {}
  void LogEvent(std::string_view name) override;

 private:
  std::filesystem::path file;
};

}  // namespace engine
