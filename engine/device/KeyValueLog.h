#pragma once

#include <cstdint>
#include <cstdio>
#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/device/KeyValueFile.h"

namespace engine {

// What was committed since the backup of the settings was written. A commit is there before it gets
// to the settings themselves, and the log forgets it only when their file has it without the
// database's own log, and the backup, too. So backup and log together hold everything, as the file
// and this log do: damage to any one place costs nothing.
//
// Commits are counted under a key among the values: the copy that has counted further is newer.
class KeyValueLog {
 public:
  static constexpr const char* numberKey = "Commits";
  static int NumberOf(const StoredValues& values);

  struct Commit {
    int first = 0, number = 0;  // differ where it has the changes of several
    std::map<std::string, std::optional<StoredValue>> changes;  // none: the key was deleted
  };

  explicit KeyValueLog(const std::filesystem::path& settings);

  // In order, without damaged ones. Nothing when the disk refuses.
  std::optional<std::vector<Commit>> Read();
  // Brings older values up to date. False when a commit in between is missing.
  static bool Replay(const std::vector<Commit>& commits, StoredValues& values);

  // Whether they are of another file than the one that holds these values: somebody has copied that
  // over a killed game's, without its own log.
  bool AreOfAnother(const std::vector<Commit>& commits, const StoredValues& values) const;
  // For somebody who misses them.
  void SetAside();

  // Then file and backup each hold everything. One that is gone or can't be read isn't empty.
  bool IsEmpty() const;
  // With what an earlier run has left. What a killed game hasn't finished is cut off.
  void GoOn();
  // Only when file and backup hold everything.
  void BeginAnew();
  // The same for a backup of an earlier moment, when the log had this size.
  void ForgetFirst(std::uintmax_t size);
  // Empties and leaves it. When another lies in its place by now, that one stays.
  void End();
  std::uintmax_t Size() const;
  const std::filesystem::path& Path() const { return path; }
  // What finds no room goes along with the next commit that does, also with one without keys.
  void Add(const StoredValues& values, const std::set<std::string, std::less<>>& keys);
  // Why it lacks something, or can't take anything.
  StorageProblem Problem() const { return problem; }

 private:
  static void Apply(const Commit& commit, StoredValues& values);
  void Open(const char* mode);
  bool Write(const StoredValues& values, const std::set<std::string, std::less<>>& keys);

  std::filesystem::path path;
  std::uintmax_t unfinished = 0;  // bytes that an earlier run has left at the end
  bool isDamaged = false;         // some of what it has left
  std::unique_ptr<std::FILE, int (*)(std::FILE*)> file{nullptr, std::fclose};
  std::string adding;  // stays for its room
  std::set<std::string, std::less<>> missing;
  int firstMissing = 0;
  StorageProblem problem = StorageProblem::None;
};

}  // namespace engine
