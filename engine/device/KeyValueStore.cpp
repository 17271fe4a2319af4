#include "engine/device/KeyValueStore.h"

#include <algorithm>
#include <chrono>
#include <cmath>

#include "engine/device/Files.h"
#include "engine/device/SettingsOrigin.h"
#include "engine/object/Log.h"
#include "engine/time/World.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

// Only a backup that GiveWay has written has this value. The commits in the log must not be applied
// to such a backup.
constexpr const char* gaveWayKey = "GaveWay";

// Whether the file exists but can't be read, either for a moment or because a part of the disk is
// broken.
bool IsRefused(const fs::path& file) { return IsThere(file) && !ReadFile(file); }

void SetAside(const fs::path& damaged) {
  const std::string aside = QuarantinePathOf(damaged);
  std::error_code ignored;
  for (const char* part : {"", "-wal", "-shm"}) {
    fs::rename(damaged.string() + part, aside + part, ignored);
  }
}

}  // namespace

KeyValueStore::KeyValueStore(const fs::path& ownPath) : path(ownPath), log(ownPath) { Flush(); }

KeyValueStore::KeyValueStore(World& ownWorld, const fs::path& ownPath) : KeyValueStore(ownPath) {
  world = &ownWorld;
  ownWorld.Input.Add(this, &KeyValueStore::BeginFrame);
  ownWorld.FrameEnded.Add(this, &KeyValueStore::EndFrame);
}

KeyValueStore::~KeyValueStore() {
  SyncToDisk();
  if (IsGone()) file.Abandon();
}

StorageProblem KeyValueStore::Open() {
  if (!isRead) {
    std::error_code ignored;
    fs::create_directories(path.parent_path(), ignored);
    if (!lock.Take(path.parent_path())) return StorageProblem::SecondCopy;
  }
  if (isDamaged) return ReplaceDamagedFile();
  if (!isRead) return Read();
  const StorageProblem found = file.Open(path);
  return found == StorageProblem::Damaged ? ReplaceDamagedFile() : found;
}

std::uintmax_t KeyValueStore::SizeOfDatabaseLog() const {
  std::error_code missing;
  const std::uintmax_t size = fs::file_size(KeyValueFile::LogOf(path), missing);
  return missing ? 0 : size;
}

StorageProblem KeyValueStore::OpenAndRead(StoredValues& stored) {
  // At the start, wait up to a second if another program has the file open. Later the game is
  // running already and must not stand still for that.
  const int longestWait = problem == StorageProblem::None ? 1000 : 0;  // milliseconds
  auto open = [&] {
    const StorageProblem found = file.Open(path, longestWait);
    // A damaged file counts as open: some of its values may be readable.
    return found == StorageProblem::Damaged ? StorageProblem::None : found;
  };
  file.Abandon();
  // If somebody has copied this file over that of a killed game, SQLite's log still belongs to the
  // old file. Rename the log then, or SQLite would apply it to this file.
  if (HasLogOfAnother(path)) {
    const fs::path others = KeyValueFile::LogOf(path);
    std::error_code ignored;
    fs::rename(others, QuarantinePathOf(others), ignored);
  }
  const StorageProblem found = open();
  return found == StorageProblem::None ? file.Read(stored) : found;
}

StorageProblem KeyValueStore::Read() {
  // When the disk refuses to read a file, SQLite often reports damage. So try again for about two
  // seconds (this function is called four times per second). After that, use what can be read: the
  // backup and the log without the file, or the file without the log.
  auto maySoonBeThere = [this] { return ++refusals < 8; };
  StoredValues stored;
  StorageProblem found = OpenAndRead(stored);
  if (found == StorageProblem::Damaged || found == StorageProblem::DiskError) {
    if (IsRefused(path) || IsRefused(KeyValueFile::LogOf(path))) {
      const bool waits = maySoonBeThere() || !IsThere(BackupOf(path));
      found = waits ? StorageProblem::DiskError : StorageProblem::Damaged;
    } else {
      stored.clear();
      found = OpenAndRead(stored);  // perhaps the disk refused to read only the first time
    }
  }
  if (found != StorageProblem::None && found != StorageProblem::Damaged) return found;
  // The file has this value if the player has replaced it by a backup that GiveWay wrote.
  stored.erase(gaveWayKey);
  std::optional<std::vector<KeyValueLog::Commit>> logged = log.Read();
  if (!logged && (found == StorageProblem::Damaged || maySoonBeThere())) {
    return StorageProblem::DiskError;
  }
  std::vector<KeyValueLog::Commit>& commits = logged ? *logged : logged.emplace();
  if (found == StorageProblem::None && !stored.empty() && log.AreOfAnother(commits, stored)) {
    log.SetAside();
    commits.clear();
  }
  // If the file has no values, but there is a backup, the file was emptied. If it has fewer commits
  // than the log, it has lost the last ones because of damage or a power cut.
  const bool lacksValues = stored.empty() && IsThere(BackupOf(path));
  const bool lacksCommits =
      !commits.empty() && commits.back().number > KeyValueLog::NumberOf(stored);
  const bool goesOn = lacksCommits && !lacksValues && found == StorageProblem::None &&
                      KeyValueLog::Replay(commits, stored);
  if (!goesOn && (lacksValues || lacksCommits)) found = StorageProblem::Damaged;
  if (found == StorageProblem::Damaged && !RestoreFromBackup(commits, stored)) {
    return StorageProblem::DiskError;
  }
  // Values that the game set or deleted before the file could be read are newer than the stored
  // ones.
  for (const std::string& key : changed) stored.erase(key);
  values.merge(stored);
  isRead = true;
  syncAtLatest = Now();  // sync soon: the disk may not have the last commits of a killed game
  if (found == StorageProblem::Damaged) return ReplaceDamagedFile();
  if (goesOn) {
    for (const KeyValueLog::Commit& commit : commits) {
      for (const auto& [key, value] : commit.changes) unstored.insert(key);
    }
  }
  if (!commits.empty() && commits.back().number == KeyValueLog::NumberOf(values)) {
    // Keep the old commits in the log. The disk may not have the file's last commits yet, and after
    // a power cut the log would be needed.
    log.GoOn();
  } else if (values.empty()) {
    log.BeginAnew();
  } else {
    // The log doesn't end with the file's last commit, for example because the log was damaged.
    // WriteBackup will empty the log, so the file must first hold all values without SQLite's own
    // log. If that fails because the disk is full, nothing is lost: the values are just not stored
    // twice.
    const bool holdsAll = SizeOfDatabaseLog() == 0 || file.Checkpoint();
    if (!holdsAll || WriteBackup() != StorageProblem::None) log.GoOn();
  }
  return found;
}

// Restores the values from the backup and the log, because the file is damaged. Returns false if
// the disk refuses to read the backup.
bool KeyValueStore::RestoreFromBackup(std::vector<KeyValueLog::Commit>& commits,
                                      StoredValues& stored) {
  StoredValues older;
  const std::optional<std::string> backup = ReadFile(BackupOf(path));
  if (!backup && IsThere(BackupOf(path))) return false;
  const bool isSound = backup && KeyValueFile::ReadWhole(*backup, older) && !older.empty();
  if (backup && !isSound) SetAside(BackupOf(path));
  const bool wasNew = !backup && !commits.empty() && commits.front().first == 1;
  if (older.erase(gaveWayKey) > 0) {
    commits.clear();
    log.BeginAnew();
  }
  const bool isLogLost = commits.empty() && !log.IsEmpty();
  hasUsedBackup = KeyValueLog::Replay(commits, older) && (isSound || wasNew) && !isLogLost;
  hasLosses = !hasUsedBackup;
  // If the backup is complete, use nothing from the damaged file: parts of two different commits
  // would be worse than either of them.
  if (hasUsedBackup) stored.clear();
  stored.merge(older);
  if (hasLosses) stored.insert_or_assign(mixedKey, 1);
  return true;
}

// Replaces the damaged file by a new one with all values from memory. Writes the backup first and
// empties the log last, so that nothing is lost if the game is killed in between.
StorageProblem KeyValueStore::ReplaceDamagedFile() {
  FinishSync();  // the thread of the current sync may be using these files
  isDamaged = true;
  file.Abandon();
  if (IsGone()) return StorageProblem::DiskError;
  const StorageProblem found = KeyValueFile::WriteWhole(BackupOf(path), values);
  if (found != StorageProblem::None) return found;
  WaitForDisk(BackupOf(path));  // makes sure that a power cut loses nothing either
  LogError("the settings in " + path.string() + " are damaged; the file is renamed and replaced");
  SetAside(path);
  KeyValueFile::WriteWhole(path, values);
  log.BeginAnew();
  isDamaged = false;
  isFresh = true;
  for (const auto& [key, value] : values) unstored.insert(key);
  return file.Open(path);
}

StorageProblem KeyValueStore::WriteBackup() {
  const StorageProblem found =
      IsGone() ? StorageProblem::DiskError : KeyValueFile::WriteWhole(BackupOf(path), values);
  backupIsOld = found != StorageProblem::None;
  if (!backupIsOld) log.BeginAnew();
  return found;
}

int KeyValueStore::GetInt(std::string_view key, int otherwise) const {
  auto found = values.find(key);
  const int* value = found == values.end() ? nullptr : std::get_if<int>(&found->second);
  return value ? *value : otherwise;
}

float KeyValueStore::GetFloat(std::string_view key, float otherwise) const {
  auto found = values.find(key);
  const float* value = found == values.end() ? nullptr : std::get_if<float>(&found->second);
  return value ? *value : otherwise;
}

std::string KeyValueStore::GetString(std::string_view key, std::string_view otherwise) const {
  auto found = values.find(key);
  const auto* value = found == values.end() ? nullptr : std::get_if<std::string>(&found->second);
  return value ? *value : std::string(otherwise);
}

void KeyValueStore::Set(std::string_view key, StoredValue value) {
  // SQLite stores NaN as null. At the next start the checksum would be wrong, and the file and its
  // backup would count as damaged.
  if (const auto* number = std::get_if<float>(&value); number && std::isnan(*number)) {
    return LogError("NaN can't be stored as " + std::string(key) + "; its last value stays");
  }
  values.insert_or_assign(std::string(key), std::move(value));
  changed.emplace(key);
}

void KeyValueStore::Delete(std::string_view key) {
  auto found = values.find(key);
  if (found != values.end()) {
    values.erase(found);
  } else if (isRead) {
    return;
  }
  changed.emplace(key);
}

double KeyValueStore::Now() const { return world ? world->clock.RealTime() : 0; }

void KeyValueStore::BeginFrame() { isInFrame = true; }

// Stores the changes of this frame, and starts a sync when it is time for one. After a problem, it
// waits a moment before the next attempt: on a full disk each attempt fails, and takes especially
// long.
void KeyValueStore::EndFrame() {
  constexpr double pause = 0.25;  // seconds
  isInFrame = false;
  const double now = Now();
  const bool isSyncing = runningSync.valid();
  if (isSyncing && runningSync.wait_for(std::chrono::seconds(0)) == std::future_status::ready) {
    FinishSync();
  }
  if (std::exchange(syncsAtFrameEnd, false)) {
    SyncToDisk();
  } else if (problem == StorageProblem::None || now >= nextTry) {
    Flush();
  } else {
    return;
  }
  nextTry = now + pause;
  if (!isSyncing && IsStored() && now >= std::min(syncAfterPause, syncAtLatest)) {
    StartSync(std::launch::async);
  }
}

StorageProblem KeyValueStore::WhyGone() const {
  if (problem == StorageProblem::DiskGone || problem == StorageProblem::Replaced) return problem;
  if (!isRead) return StorageProblem::None;
  if (!lock.Holds(path.parent_path())) return StorageProblem::DiskGone;
  return file.IsReplaced() ? StorageProblem::Replaced : StorageProblem::None;
}

// Called when another program has replaced the file. The next start reads the new file. In case the
// new file is damaged, perhaps because only half of it was copied, the values of this run become
// the backup. The logs of this run are removed: otherwise the new file would seem to lack their
// commits.
void KeyValueStore::GiveWay() {
  FinishSync();  // the thread of the current sync may be using these files
  Committing();
  const fs::path aside = QuarantinePathOf(path), backup = BackupOf(path);
  // Also keep the values of this run in a file of their own, in case somebody misses them.
  KeyValueFile::WriteWhole(aside, values);
  StoredValues all = values;
  all.insert_or_assign(gaveWayKey, 1);
  KeyValueFile::WriteWhole(backup, all);
  std::error_code ignored;
  fs::remove(KeyValueFile::LogOf(path), ignored);
  log.End();
  for (const fs::path& copy : {aside, backup}) WaitForDisk(copy);
}

StorageProblem KeyValueStore::Problem() const {
  return problem == StorageProblem::None && isRead ? log.Problem() : problem;
}

void KeyValueStore::Flush() {
  if (isInFrame) {
    nextTry = 0;
    return;
  }
  if (const StorageProblem reason = WhyGone(); reason != StorageProblem::None) {
    const bool isNew = reason != std::exchange(problem, reason);
    if (isNew && reason == StorageProblem::Replaced) GiveWay();
    return;
  }
  Committing();
  if (changed.empty() && unstored.empty() && file.IsOpen() && isRead) {
    return log.Add(values, {});  // tries again to log commits that couldn't be logged before
  }
  const StorageProblem before = Problem();
  std::unique_lock inUse(fileMutex, std::try_to_lock);
  StorageProblem found = StorageProblem::None;
  if (inUse && (!file.IsOpen() || !isRead)) found = Open();
  if (isRead && !changed.empty()) Commit();
  if (!inUse) return;  // a sync is using the file, so store the values in a later frame
  if (found == StorageProblem::None && !unstored.empty()) found = Store();
  problem = found;
  if (Problem() != before && Problem() != StorageProblem::None) {
    LogError("the settings in " + path.string() + " can't be " + (isRead ? "stored" : "read") +
             ": " + std::string(NameOf(Problem())));
  }
  if (!isRead || isDamaged) file.Abandon();
  inUse.unlock();
  if (problem == StorageProblem::None) Committed();
}

// Writes the changes to the log. A sync never locks the log, so this is always possible. If the
// game is killed before Store, the next start finds the changes there.
void KeyValueStore::Commit() {
  SetInt(KeyValueLog::numberKey, KeyValueLog::NumberOf(values) + 1);
  log.Add(values, changed);
  unstored.merge(std::exchange(changed, {}));
}

StorageProblem KeyValueStore::Store() {
  log.Add(values, {});
  StorageProblem found = file.Write(values, unstored);
  if (found == StorageProblem::Damaged) {
    found = ReplaceDamagedFile();
    if (found == StorageProblem::None) found = file.Write(values, unstored);
  }
  // If the write has failed, the keys stay in "unstored", and the next Flush tries again.
  if (found != StorageProblem::None) return found;
  unstored.clear();
  backupIsOld = true;
  constexpr double pause = 1, longestWait = 3;  // seconds
  syncAfterPause = Now() + pause;
  syncAtLatest = std::min(syncAtLatest, Now() + longestWait);
  return found;
}

void KeyValueStore::RetrySync() {
  constexpr double pause = 2;  // seconds
  syncAtLatest = std::min(syncAtLatest, Now() + pause);
}

void KeyValueStore::StartSync(std::launch how) {
  constexpr std::uintmax_t enough = 2 << 20;
  syncAfterPause = syncAtLatest = never;
  std::vector<SyncTask> tasks;
  Syncing(tasks);
  const bool isLong = SizeOfDatabaseLog() > enough;
  // If the log can't be written, the file and its backup must hold all values instead.
  const bool isLogWhole = log.Problem() == StorageProblem::None;
  if (isFresh || isLong || !isLogWhole) tasks.push_back(ShortenLog());
  // The thread must not open the database file itself: when a program closes a file, it loses all
  // its locks on that file, including those of SQLite.
  runningSync = std::async(how, [this, isLogWhole, tasks = std::move(tasks)] {
    std::vector<std::function<void()>> ends;
    if (!(isLogWhole ? WaitForDisk(log.Path()) : CheckpointFile())) {
      ends.push_back([this] { RetrySync(); });
      return ends;
    }
    for (const SyncTask& task : tasks) ends.push_back(task());
    return ends;
  });
}

void KeyValueStore::FinishSync() {
  if (!runningSync.valid()) return;
  const auto ends = runningSync.get();
  if (IsGone()) return;
  for (const auto& end : ends) end();
}

Task<> KeyValueStore::BringToDisk() {
  syncAtLatest = atOnce;
  while ((syncAtLatest == atOnce || runningSync.valid()) && problem == StorageProblem::None) {
    co_await world->NextPoll();
  }
  if (IsGone()) throw std::runtime_error("nothing is stored in " + path.string() + " any more");
}

// Moves the contents of SQLite's own log into the database file. Runs on the thread of a sync.
// Meanwhile Flush writes only to the KeyValueLog.
bool KeyValueStore::CheckpointFile() {
  const std::unique_lock inUse(fileMutex, std::try_to_lock);
  return inUse && file.IsOpen() && file.Checkpoint();
}

// Returns a task that writes a new backup and then removes from the log what the backup contains.
// Otherwise the log and the database would grow with each commit. The thread of a sync runs this
// task, because it takes too long for a frame.
KeyValueStore::SyncTask KeyValueStore::ShortenLog() {
  return [this, size = log.Size(), copy = values]() -> std::function<void()> {
    const bool holdsAll = CheckpointFile();
    const fs::path backup = BackupOf(path);
    // Write no backup without values: the next start would take it for damaged.
    const bool isSafe = holdsAll && !copy.empty() && IsInPlace() &&
                        KeyValueFile::WriteWhole(backup, copy) == StorageProblem::None &&
                        WaitForDisk(backup);
    return [this, size, isSafe] {
      if (!isSafe) return;
      log.ForgetFirst(size);
      isFresh = false;
    };
  };
}

void KeyValueStore::SyncToDisk() {
  syncsAtFrameEnd = isInFrame;
  if (isInFrame) return;
  FinishSync();
  Flush();
  if (!IsStored() || values.empty()) return;
  if (syncAtLatest != never) {
    StartSync(std::launch::deferred);
    FinishSync();
    Flush();
  }
  if (!backupIsOld || !IsStored()) return;
  if (file.Checkpoint()) WriteBackup();
}

}  // namespace engine
