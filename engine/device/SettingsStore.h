#pragma once

#include <filesystem>
#include <set>
#include <string>
#include <string_view>

#include "engine/device/FolderLock.h"
#include "engine/device/SettingsFile.h"
#include "engine/device/SettingsLog.h"
#include "engine/object/Event.h"

namespace engine {

class World;

// Small values by key that survive the program. Reads come from memory. What one frame writes is
// committed together at its end, or by Flush: a game that is killed has all of it or nothing.
//
// A power cut is another matter. No frame waits for the disk, so the system may not have written
// the last seconds yet, or only some of their files: then this store is as some commit has left it,
// but files that changed with it may be newer or older. So whoever brings those to the disk brings
// LastCommits there first. What was there when TidyUp ended is safe.
//
// Nothing stops the game: everything is kept twice (see SettingsLog), and a damaged file is set
// aside. When the file can't be opened, every flush tries again. One copy of the program at a time
// has the file's folder to itself.
class SettingsStore : public Tracked {
 public:
  // Commits at the end of every frame.
  SettingsStore(World& world, const std::filesystem::path& file);
  explicit SettingsStore(const std::filesystem::path& file);
  ~SettingsStore();

  // The given value when the key is absent, or holds something else.
  int GetInt(std::string_view key, int otherwise = 0) const;
  float GetFloat(std::string_view key, float otherwise = 0) const;
  std::string GetString(std::string_view key, std::string_view otherwise = "") const;
  bool Has(std::string_view key) const { return values.contains(key); }
  const StoredValues& All() const { return values; }

  void SetInt(std::string_view key, int value) { Set(key, value); }
  void SetFloat(std::string_view key, float value) { Set(key, value); }
  void SetString(std::string_view key, std::string_view value) { Set(key, std::string(value)); }
  void Delete(std::string_view key);

  // Whatever else changes together with the values is noted here, as a value, and done once that
  // is safe. Raised by every commit, and by those that stored something.
  Event<> Committing, Committed;
  // A moment in which nobody waits for a frame, for whatever else takes long.
  Event<> TidyingUp;

  // In the middle of a frame, something may be half done: then both wait for its end.
  void Flush();
  // Flushes, tidies the file, and renews its backup. Takes a moment: for loading, the loss of focus
  // and the end.
  void TidyUp();
  // Where they lie until then. For WaitForDisk: never open the store's own file for that, since
  // closing it again would take the database's locks away.
  std::filesystem::path LastCommits() const { return path.string() + "-wal"; }

  // False until the values of earlier runs are there. What is set before joins them.
  bool IsRead() const { return isRead; }
  // Why nothing could be read or stored the last time.
  StorageProblem Problem() const { return problem; }
  // Something was damaged: the backup had all of it, or not.
  bool HasUsedBackup() const { return hasUsedBackup; }
  bool HasLosses() const { return hasLosses; }

 private:
  void Set(std::string_view key, StoredValue value);
  void BeginFrame();
  void EndFrame();
  StorageProblem Open();
  StorageProblem Read();
  bool ReadBackup(const std::vector<SettingsLog::Commit>& commits, StoredValues& stored) const;
  StorageProblem StartAnew();
  StorageProblem Commit();
  StorageProblem WriteBackup();

  std::filesystem::path path;
  FolderLock lock;
  SettingsFile file;
  SettingsLog log;
  StoredValues values;
  std::set<std::string, std::less<>> changed;  // since the last commit
  StorageProblem problem = StorageProblem::None;
  bool isRead = false;
  bool isDamaged = false;  // the file, as it lies there
  bool hasUsedBackup = false;
  bool hasLosses = false;
  bool backupIsOld = true;
  const World* world = nullptr;
  bool isInFrame = false;
  bool tidiesUp = false;  // when the frame ends
  double nextTry = 0;     // in real time
};

}  // namespace engine
