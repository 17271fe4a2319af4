#pragma once

#include <cstdio>
#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/device/SettingsFile.h"

namespace engine {

// What was committed since the backup of the settings was written. Backup and log together say the
// same as the settings themselves, so damage to any one place costs nothing.
//
// Commits are counted under a key among the values: the copy that has counted further is newer.
class SettingsLog {
 public:
  static constexpr const char* numberKey = "Commits";
  static int NumberOf(const StoredValues& values);

  struct Commit {
    int number = 0;
    std::map<std::string, std::optional<StoredValue>> changes;  // none: the key was deleted
  };

  explicit SettingsLog(const std::filesystem::path& settings);

  // In order, up to the first damaged one.
  std::vector<Commit> Read() const;
  // Brings the backup's values up to date.
  static void Replay(const std::vector<Commit>& commits, StoredValues& values);

  // Only when the backup holds everything.
  void BeginAnew();
  // The first commit that finds no room is the last one until it begins anew.
  void Add(const StoredValues& values, const std::set<std::string, std::less<>>& keys);

 private:
  std::filesystem::path path;
  std::unique_ptr<std::FILE, int (*)(std::FILE*)> file{nullptr, std::fclose};
};

}  // namespace engine
