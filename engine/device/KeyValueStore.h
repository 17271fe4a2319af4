#pragma once

#include <filesystem>
#include <functional>
#include <future>
#include <limits>
#include <mutex>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/device/FolderLock.h"
#include "engine/device/KeyValueFile.h"
#include "engine/device/KeyValueLog.h"
#include "engine/object/Event.h"
#include "engine/time/Task.h"

namespace engine {

class World;

// Small values by key that survive the program. Reads come from memory. What one frame writes is
// committed together at its end, or by Flush: a game that is killed has all of it or nothing.
//
// A power cut takes four seconds at most, and leaves the values as one commit held them. No frame
// waits for the disk: a thread does, a second after the last commit or three after the first. What
// belongs to the values goes there after them (see Errand). After TidyUp all of it is safe.
//
// Nothing stops the game: everything is kept twice (see KeyValueLog), and a damaged file is set
// aside. When the file can't be opened, every flush tries again. Only a disk that is pulled out, or
// a file that is replaced, ends the run (see WhyGone). One copy of the program at a time has the
// file's folder to itself.
class KeyValueStore : public Tracked {
 public:
  // Commits at the end of every frame.
  KeyValueStore(World& world, const std::filesystem::path& file);
  explicit KeyValueStore(const std::filesystem::path& file);
  ~KeyValueStore();

  // The given value when the key is absent, or holds something else.
  int GetInt(std::string_view key, int otherwise = 0) const;
  float GetFloat(std::string_view key, float otherwise = 0) const;
  std::string GetString(std::string_view key, std::string_view otherwise = "") const;
  bool Has(std::string_view key) const { return values.contains(key); }
  const StoredValues& All() const { return values; }

  // NaN changes nothing: the last value stays.
  void Set(std::string_view key, StoredValue value);
  void SetInt(std::string_view key, int value) { Set(key, value); }
  void SetFloat(std::string_view key, float value) { Set(key, value); }
  void SetString(std::string_view key, std::string_view value) { Set(key, std::string(value)); }
  void Delete(std::string_view key);

  // The last chance for values that go along; and whenever something was stored or read.
  Event<> Committing, Committed;

  // Another thread does this once the disk has all that is committed by now. What it gives is then
  // done by this one.
  using SyncTask = std::function<std::function<void()>()>;
  // Raised whenever the values are brought to the disk. Who listens adds its own.
  Event<std::vector<SyncTask>&> Syncing;
  // For an errand that was in vain: they set out again soon, also when nothing changes.
  void RetrySync();

  // In the middle of a frame, something may be half done: then both wait for its end.
  void Flush();
  // Done once the disk has all values of now, or refuses them: for what must not get anywhere
  // before. Throws when the disk is gone.
  Task<> BringToDisk();
  // Flushes, waits for the disk and all errands, tidies the file, and renews its backup. Takes a
  // moment: for loading, the loss of focus and the end.
  void SyncToDisk();

  // False until the values of earlier runs are there. What is set before joins them.
  bool IsRead() const { return isRead; }
  // Their disk was pulled out, or another program has replaced their file, as those do that keep
  // two machines alike. From then on nothing is stored, even if the disk comes back: somebody may
  // have gone on with it elsewhere, and what was looked for meanwhile seemed never to have been
  // there. The next start finds all as it is.
  StorageProblem WhyGone() const;
  bool IsGone() const { return WhyGone() != StorageProblem::None; }
  // Whether they and their folder are there at this moment. Any thread may ask: who writes a file
  // there does so just before.
  bool IsInPlace() const { return lock.Holds(path.parent_path()) && !file.IsReplaced(); }
  // Why nothing could be read or stored the last time, or not twice.
  StorageProblem Problem() const;
  // Something was damaged: the backup had all of it, or not.
  bool HasUsedBackup() const { return hasUsedBackup; }
  bool HasLosses() const { return hasLosses; }
  // A value that is there when damage has left no commit whole. Whatever else was kept with the
  // values may then be newer; who has seen to that deletes it.
  static constexpr const char* mixedKey = "MixedCommits";

 private:
  void BeginFrame();
  void EndFrame();
  StorageProblem Open();
  StorageProblem OpenAndRead(StoredValues& stored);
  StorageProblem Read();
  bool TakeBackup(std::vector<KeyValueLog::Commit>& commits, StoredValues& stored);
  StorageProblem StartAnew();
  void Commit();
  StorageProblem Store();
  StorageProblem WriteBackup();
  void GiveWay();
  std::uintmax_t SizeOfOwnLog() const;
  double Now() const;
  bool IsStored() const {
    return isRead && changed.empty() && lacking.empty() && problem == StorageProblem::None;
  }
  bool TidyFile();
  void StartSync(std::launch how);
  // Waits for whoever is on the way.
  void Arrive();
  SyncTask ShortenLog();

  std::filesystem::path path;
  FolderLock lock;
  KeyValueFile file;
  std::mutex use;  // of the file
  KeyValueLog log;
  StoredValues values;
  std::set<std::string, std::less<>> changed;     // since the last commit
  std::set<std::string, std::less<>> lacking;     // committed, but not in the file yet
  StorageProblem problem = StorageProblem::None;  // of the file
  bool isRead = false;
  int refusals = 0;        // of the disk, before that
  bool isDamaged = false;  // the file, as it lies there
  bool hasUsedBackup = false;
  bool hasLosses = false;
  bool backupIsOld = true;
  bool isFresh = true;  // the disk has got no backup since it was opened
  World* world = nullptr;
  bool isInFrame = false;
  bool tidiesUp = false;  // when the frame ends
  // The rest in real time.
  double nextTry = 0;
  // When what is new sets out for the disk, at the latest.
  static constexpr double atOnce = 0, never = std::numeric_limits<double>::infinity();
  double restsUntil = never, waitsUntil = never;
  std::future<std::vector<std::function<void()>>> arriving;
};

}  // namespace engine
