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

// Stores small values by key, which are still there when the program is started again. Reading is
// fast, since all values are in memory. The changes of one frame are committed together: if the
// game is killed, all of them are kept or none.
//
// A changed value gets to the disk in these steps:
//  1. Set changes the value in memory.
//  2. At the end of the frame, Flush raises Committing, so that listeners can add values to the
//     same commit.
//  3. Commit appends the changes to the log (see KeyValueLog). From now on they survive if the game
//     is killed.
//  4. Store writes them to the database file, in this frame or, if a sync is using the file, in a
//     later one.
//  5. One second after the last commit, or three seconds after the first, StartSync starts a
//     thread. It waits until the disk has really written the log. From now on the changes survive a
//     power cut.
//  6. The thread runs the SyncTasks: work that may begin only now, such as writing saved texts into
//     their own files.
//  7. FinishSync ends the sync on the main thread. If something has failed, RetrySync lets another
//     one begin soon.
//
// SyncToDisk runs all steps at once and waits for the disk. Normal frames don't wait for it, so a
// power cut can undo the changes of the last four seconds. But it never leaves half of a commit.
//
// Problems with the files don't stop the game. All values are stored twice (see KeyValueLog), and a
// damaged file is renamed and replaced. If the file can't be opened, each Flush tries again. Only
// if the disk is pulled out, or another program replaces the file, the store gives up (see
// WhyGone). The file's folder belongs to one copy of the program at a time.
class KeyValueStore : public Tracked {
 public:
  // With a world, the store commits at the end of each frame. Without one, only when Flush is
  // called.
  KeyValueStore(World& world, const std::filesystem::path& file);
  explicit KeyValueStore(const std::filesystem::path& file);
  ~KeyValueStore();

  // These return "otherwise" if the key doesn't exist or its value has another type.
  int GetInt(std::string_view key, int otherwise = 0) const;
  float GetFloat(std::string_view key, float otherwise = 0) const;
  std::string GetString(std::string_view key, std::string_view otherwise = "") const;
  bool Has(std::string_view key) const { return values.contains(key); }
  const StoredValues& All() const { return values; }

  // NaN can't be stored: the old value stays, and an error is logged.
  void Set(std::string_view key, StoredValue value);
  void SetInt(std::string_view key, int value) { Set(key, value); }
  void SetFloat(std::string_view key, float value) { Set(key, value); }
  void SetString(std::string_view key, std::string_view value) { Set(key, std::string(value)); }
  void Delete(std::string_view key);

  // Committing is raised before each commit: values that listeners set become part of it. Committed
  // is raised when values were stored or read successfully.
  Event<> Committing, Committed;

  // A task that runs on another thread. It begins when the disk has all values that were committed
  // before the sync began. The function that it returns then runs on the main thread.
  using SyncTask = std::function<std::function<void()>()>;
  // Raised when a sync begins. Listeners add their tasks to the list.
  Event<std::vector<SyncTask>&> Syncing;
  // Lets another sync begin soon, even if no value has changed. Call this after a SyncTask has
  // failed.
  void RetrySync();

  // Commits all changes. When Flush or SyncToDisk is called during a frame, it takes effect only at
  // the end of the frame: until then, some changes may be half done.
  void Flush();
  // Finishes when the disk has all current values, or can't store them. Wait for it before data
  // leaves this device, for example as a copy in the cloud. Throws an exception if nothing can be
  // stored any more (see IsGone). Only for a store with a world.
  Task<> BringToDisk();
  // Commits all changes and runs a whole sync, including its tasks. Then writes a new backup. This
  // takes a moment, so call it only while a scene loads, when the window loses the focus, or at the
  // end of the program.
  void SyncToDisk();

  // False until the values of earlier runs have been read. Values that the game sets in the
  // meantime aren't overwritten.
  bool IsRead() const { return isRead; }
  // Why nothing is stored any more: the disk was pulled out, or another program has replaced the
  // file, for example a program that synchronizes the files of two computers. Nothing is stored
  // even if the disk comes back, for two reasons: somebody may have gone on playing on another
  // computer, and while the disk was away, all files seemed not to exist. The next start reads the
  // files as they are then.
  StorageProblem WhyGone() const;
  bool IsGone() const { return WhyGone() != StorageProblem::None; }
  // Whether the file and its folder are still the ones that this store has opened. Can be called
  // from any thread. Code that writes other files into this folder should call it right before.
  bool IsInPlace() const { return lock.Holds(path.parent_path()) && !file.IsReplaced(); }
  // The problem with which the last attempt to read or store values has ended. Also set if the
  // values could be stored only once instead of twice.
  StorageProblem Problem() const;
  // If the file was damaged, one of these is true. HasUsedBackup: nothing is lost, because the
  // backup and the log had all values. HasLosses: some values, or their last changes, are lost.
  bool HasUsedBackup() const { return hasUsedBackup; }
  bool HasLosses() const { return hasLosses; }
  // The store sets this value when the file was damaged and some changes are lost (see HasLosses).
  // The values then come from different commits, and other files that were saved together with them
  // may be newer. Code that has dealt with this problem deletes the value.
  static constexpr const char* mixedKey = "MixedCommits";

 private:
  void BeginFrame();
  void EndFrame();
  StorageProblem Open();
  StorageProblem OpenAndRead(StoredValues& stored);
  StorageProblem Read();
  bool RestoreFromBackup(std::vector<KeyValueLog::Commit>& commits, StoredValues& stored);
  StorageProblem ReplaceDamagedFile();
  void Commit();
  StorageProblem Store();
  StorageProblem WriteBackup();
  void GiveWay();
  std::uintmax_t SizeOfDatabaseLog() const;
  double Now() const;
  bool IsStored() const {
    return isRead && changed.empty() && unstored.empty() && problem == StorageProblem::None;
  }
  bool CheckpointFile();
  void StartSync(std::launch how);
  // Waits for the thread of the current sync, and runs the functions that its tasks have returned.
  // Does nothing if there is no sync.
  void FinishSync();
  SyncTask ShortenLog();

  std::filesystem::path path;
  FolderLock lock;
  KeyValueFile file;
  std::mutex fileMutex;  // locked while "file" is used
  KeyValueLog log;
  StoredValues values;
  std::set<std::string, std::less<>> changed;  // keys with changes since the last commit
  // Keys with committed changes that the file doesn't have yet.
  std::set<std::string, std::less<>> unstored;
  StorageProblem problem = StorageProblem::None;  // the problem of the last attempt to use the file
  bool isRead = false;
  int refusals = 0;  // how often the disk has refused to read a file before isRead became true
  bool isDamaged = false;  // whether the file is damaged and must be replaced
  bool hasUsedBackup = false;
  bool hasLosses = false;
  bool backupIsOld = true;
  bool isFresh = true;  // whether no sync has written a backup since the file was created or opened
  World* world = nullptr;
  bool isInFrame = false;
  bool syncsAtFrameEnd = false;  // whether the end of this frame must call SyncToDisk
  // After a problem, the next attempt is made at this time. This and the times below are in seconds
  // of the world's real time.
  double nextTry = 0;
  // The next sync begins at the earlier of these two times: when no commit has been made for a
  // while (syncAfterPause), or when the oldest change has waited long enough (syncAtLatest).
  static constexpr double atOnce = 0, never = std::numeric_limits<double>::infinity();
  double syncAfterPause = never, syncAtLatest = never;
  // The running sync. Its result is the list of functions that FinishSync runs on the main thread.
  std::future<std::vector<std::function<void()>>> runningSync;
};

}  // namespace engine
