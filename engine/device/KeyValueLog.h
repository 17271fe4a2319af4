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

// Logs the commits of a KeyValueStore since its last backup. Each commit is written here before it
// is written to the database file. It stays here until both the database file (without SQLite's own
// log) and the backup contain it. So there are always two ways to restore all values: from the
// backup and this log, or from the database file and this log. Damage to one of the files loses
// nothing.
//
// The number of all commits so far is stored among the values, under numberKey. If two copies
// differ, the one with the higher number is newer.
class KeyValueLog {
 public:
  static constexpr const char* numberKey = "Commits";
  static int NumberOf(const StoredValues& values);

  struct Commit {
    // "number" is the number of this commit. If earlier commits couldn't be written, this one
    // contains their changes, too. "first" is then the number of the earliest of them; otherwise it
    // equals "number".
    int first = 0, number = 0;
    // The new value of each changed key. It is empty if the key was deleted.
    std::map<std::string, std::optional<StoredValue>> changes;
  };

  explicit KeyValueLog(const std::filesystem::path& settings);

  // Returns all undamaged commits in their order. Empty if the disk refuses to read the log.
  std::optional<std::vector<Commit>> Read();
  // Applies those commits that are newer than the values. Returns false if one of the newer commits
  // is missing in the list.
  static bool Replay(const std::vector<Commit>& commits, StoredValues& values);

  // Whether these commits belong to another settings file, not to the one with these values. That
  // happens when a killed game has left its log, and somebody then replaces the settings file by
  // another one, but leaves the old log beside it.
  bool AreOfAnother(const std::vector<Commit>& commits, const StoredValues& values) const;
  // Renames the log instead of deleting it, in case somebody misses its commits.
  void SetAside();

  // Whether the log is there and empty: then the file and the backup both hold all values. False if
  // it doesn't exist or can't be read.
  bool IsEmpty() const;
  // Continues the log of an earlier run. Removes an incomplete commit that a killed game may have
  // left at its end.
  void GoOn();
  // Empties the log. Call this only when the file and the backup hold all values.
  void BeginAnew();
  // Removes the commits that are in a backup. "size" is the size that the log had when that backup
  // was begun.
  void ForgetFirst(std::uintmax_t size);
  // Empties the log and closes it. If somebody has meanwhile put another file in its place, that
  // file stays as it is.
  void End();
  std::uintmax_t Size() const;
  const std::filesystem::path& Path() const { return path; }
  // Appends the current values of these keys as one commit. If that fails, for example on a full
  // disk, the changes become part of the next commit that can be written. A call without keys only
  // tries again to write such changes.
  void Add(const StoredValues& values, const std::set<std::string, std::less<>>& keys);
  // Why the log lacks some changes or can't be written. None if all is well.
  StorageProblem Problem() const { return problem; }

 private:
  static void Apply(const Commit& commit, StoredValues& values);
  void Open(const char* mode);
  bool Write(const StoredValues& values, const std::set<std::string, std::less<>>& keys);

  std::filesystem::path path;
  // The size of an incomplete commit that an earlier run has left at the end.
  std::uintmax_t unfinished = 0;
  bool isDamaged = false;  // whether a commit of an earlier run is damaged
  std::unique_ptr<std::FILE, int (*)(std::FILE*)> file{nullptr, std::fclose};
  std::string adding;  // the commit that is being written; a member only to reuse its memory
  // Keys whose changes couldn't be written yet, and the number of the first commit with such
  // changes.
  std::set<std::string, std::less<>> missing;
  int firstMissing = 0;
  StorageProblem problem = StorageProblem::None;
};

}  // namespace engine
