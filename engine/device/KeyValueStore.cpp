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

// Stands in a backup with all that a run had when another machine's file came. No log goes on from
// there.
constexpr const char* gaveWayKey = "GaveWay";

// It is there, but the disk can't read it: for a moment, or because a sector is dead.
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
  if (isDamaged) return StartAnew();
  if (!isRead) return Read();
  const StorageProblem found = file.Open(path);
  return found == StorageProblem::Damaged ? StartAnew() : found;
}

std::uintmax_t KeyValueStore::SizeOfOwnLog() const {
  std::error_code missing;
  const std::uintmax_t size = fs::file_size(KeyValueFile::LogOf(path), missing);
  return missing ? 0 : size;
}

StorageProblem KeyValueStore::OpenAndRead(StoredValues& stored) {
  // Another program may look at the file for a moment. Later on, the game can't stand still for it.
  const int patience = problem == StorageProblem::None ? 1000 : 0;  // milliseconds
  auto open = [&] {
    const StorageProblem found = file.Open(path, patience);
    return found == StorageProblem::Damaged ? StorageProblem::None : found;  // some may be sound
  };
  file.Abandon();
  // Somebody has copied this file over that of a killed game.
  if (HasLogOfAnother(path)) {
    const fs::path others = KeyValueFile::LogOf(path);
    std::error_code ignored;
    fs::rename(others, QuarantinePathOf(others), ignored);
  }
  const StorageProblem found = open();
  return found == StorageProblem::None ? file.Read(stored) : found;
}

StorageProblem KeyValueStore::Read() {
  // What the disk refuses is tried again for two seconds: to the database it often looks damaged.
  // Then the file is given up for backup and log, or the log for the file.
  auto maySoonBeThere = [this] { return ++refusals < 8; };
  StoredValues stored;
  StorageProblem found = OpenAndRead(stored);
  if (found == StorageProblem::Damaged || found == StorageProblem::DiskError) {
    if (IsRefused(path) || IsRefused(KeyValueFile::LogOf(path))) {
      const bool waits = maySoonBeThere() || !IsThere(BackupOf(path));
      found = waits ? StorageProblem::DiskError : StorageProblem::Damaged;
    } else {
      stored.clear();
      found = OpenAndRead(stored);  // it may have been refused until now
    }
  }
  if (found != StorageProblem::None && found != StorageProblem::Damaged) return found;
  stored.erase(gaveWayKey);  // somebody has put the backup there
  std::optional<std::vector<KeyValueLog::Commit>> logged = log.Read();
  if (!logged && (found == StorageProblem::Damaged || maySoonBeThere())) {
    return StorageProblem::DiskError;
  }
  std::vector<KeyValueLog::Commit>& commits = logged ? *logged : logged.emplace();
  if (found == StorageProblem::None && !stored.empty() && log.AreOfAnother(commits, stored)) {
    log.SetAside();
    commits.clear();
  }
  // A file without any value is a new one, or was emptied. One with fewer commits than are known
  // has lost its last ones, to a damaged bit or a power cut.
  const bool lacksValues = stored.empty() && IsThere(BackupOf(path));
  const bool lacksCommits =
      !commits.empty() && commits.back().number > KeyValueLog::NumberOf(stored);
  const bool goesOn = lacksCommits && !lacksValues && found == StorageProblem::None &&
                      KeyValueLog::Replay(commits, stored);
  if (!goesOn && (lacksValues || lacksCommits)) found = StorageProblem::Damaged;
  if (found == StorageProblem::Damaged && !TakeBackup(commits, stored)) {
    return StorageProblem::DiskError;
  }
  // What was set or deleted in the meantime is newer.
  for (const std::string& key : changed) stored.erase(key);
  values.merge(stored);
  isRead = true;
  waitsUntil = Now();  // a killed game may have left what the disk hasn't got
  if (found == StorageProblem::Damaged) return StartAnew();
  if (goesOn) {
    for (const KeyValueLog::Commit& commit : commits) {
      for (const auto& [key, value] : commit.changes) lacking.insert(key);
    }
  }
  if (!commits.empty() && commits.back().number == KeyValueLog::NumberOf(values)) {
    // The disk may not have the file's last commits yet: after a power cut, all of it counts.
    log.GoOn();
  } else if (values.empty()) {
    log.BeginAnew();
  } else {
    // The log was damaged, say. Before it forgets what it has, the file must hold that by itself. A
    // full disk only costs the second copy.
    const bool holdsAll = SizeOfOwnLog() == 0 || file.Checkpoint();
    if (!holdsAll || WriteBackup() != StorageProblem::None) log.GoOn();
  }
  return found;
}

// In place of a damaged file. False when the disk refuses to read it.
bool KeyValueStore::TakeBackup(std::vector<KeyValueLog::Commit>& commits, StoredValues& stored) {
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
  // Half of one commit and half of another would be worse than either.
  if (hasUsedBackup) stored.clear();
  stored.merge(older);
  if (hasLosses) stored.insert_or_assign(mixedKey, 1);
  return true;
}

// All that is in memory becomes the backup first, and the log is the last to go, so that a kill on
// the way loses nothing.
StorageProblem KeyValueStore::StartAnew() {
  Arrive();  // that thread may be at these files, too
  isDamaged = true;
  file.Abandon();
  if (IsGone()) return StorageProblem::DiskError;
  const StorageProblem found = KeyValueFile::WriteWhole(BackupOf(path), values);
  if (found != StorageProblem::None) return found;
  WaitForDisk(BackupOf(path));  // nor a power cut
  LogError("the settings in " + path.string() + " are damaged; they are set aside");
  SetAside(path);
  KeyValueFile::WriteWhole(path, values);
  log.BeginAnew();
  isDamaged = false;
  isFresh = true;
  for (const auto& [key, value] : values) lacking.insert(key);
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
  // The database turns NaN into null. At the next start its checksum would be wrong, and the file
  // and its backup would be set aside as damaged.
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

// On a full disk, files as well as values are in vain each time, and take longest.
void KeyValueStore::EndFrame() {
  constexpr double pause = 0.25;  // seconds
  isInFrame = false;
  const double now = Now();
  const bool isOnTheWay = arriving.valid();
  if (isOnTheWay && arriving.wait_for(std::chrono::seconds(0)) == std::future_status::ready) {
    Arrive();
  }
  if (std::exchange(tidiesUp, false)) {
    SyncToDisk();
  } else if (problem == StorageProblem::None || now >= nextTry) {
    Flush();
  } else {
    return;
  }
  nextTry = now + pause;
  if (!isOnTheWay && IsStored() && now >= std::min(restsUntil, waitsUntil)) {
    StartSync(std::launch::async);
  }
}

StorageProblem KeyValueStore::WhyGone() const {
  if (problem == StorageProblem::DiskGone || problem == StorageProblem::Replaced) return problem;
  if (!isRead) return StorageProblem::None;
  if (!lock.Holds(path.parent_path())) return StorageProblem::DiskGone;
  return file.IsReplaced() ? StorageProblem::Replaced : StorageProblem::None;
}

// The next run takes the new file, unless that is damaged: perhaps only half of it has come. With
// the logs of this run, it would look as if it lacked their commits.
void KeyValueStore::GiveWay() {
  Arrive();  // that thread may be at these files, too
  Committing();
  const fs::path aside = QuarantinePathOf(path), backup = BackupOf(path);
  KeyValueFile::WriteWhole(aside, values);  // somebody may miss them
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
  if (changed.empty() && lacking.empty() && file.IsOpen() && isRead) {
    return log.Add(values, {});  // it may have lacked room, or was refused
  }
  const StorageProblem before = Problem();
  std::unique_lock inUse(use, std::try_to_lock);
  StorageProblem found = StorageProblem::None;
  if (inUse && (!file.IsOpen() || !isRead)) found = Open();
  if (isRead && !changed.empty()) Commit();
  if (!inUse) return;  // it is being tidied up, and gets its share in the next frame
  if (found == StorageProblem::None && !lacking.empty()) found = Store();
  problem = found;
  if (Problem() != before && Problem() != StorageProblem::None) {
    LogError("the settings in " + path.string() + " can't be " + (isRead ? "stored" : "read") +
             ": " + std::string(NameOf(Problem())));
  }
  if (!isRead || isDamaged) file.Abandon();
  inUse.unlock();
  if (problem == StorageProblem::None) Committed();
}

// Into the log first, which nobody ever holds up: there the next game finds what the file lacks.
void KeyValueStore::Commit() {
  SetInt(KeyValueLog::numberKey, KeyValueLog::NumberOf(values) + 1);
  log.Add(values, changed);
  lacking.merge(std::exchange(changed, {}));
}

StorageProblem KeyValueStore::Store() {
  log.Add(values, {});
  StorageProblem found = file.Write(values, lacking);
  if (found == StorageProblem::Damaged) {
    found = StartAnew();
    if (found == StorageProblem::None) found = file.Write(values, lacking);
  }
  // What could not be stored stays marked, and goes along with the next try.
  if (found != StorageProblem::None) return found;
  lacking.clear();
  backupIsOld = true;
  constexpr double rest = 1, patience = 3;  // seconds
  restsUntil = Now() + rest;
  waitsUntil = std::min(waitsUntil, Now() + patience);
  return found;
}

void KeyValueStore::RetrySync() {
  constexpr double pause = 2;  // seconds
  waitsUntil = std::min(waitsUntil, Now() + pause);
}

void KeyValueStore::StartSync(std::launch how) {
  constexpr std::uintmax_t enough = 2 << 20;
  restsUntil = waitsUntil = never;
  std::vector<SyncTask> errands;
  Syncing(errands);
  const bool isLong = SizeOfOwnLog() > enough;
  // Else file and backup need to have everything.
  const bool isLogWhole = log.Problem() == StorageProblem::None;
  if (isFresh || isLong || !isLogWhole) errands.push_back(ShortenLog());
  // Never opens the store's own file: closing it again would take the database's locks away.
  arriving = std::async(how, [this, isLogWhole, errands = std::move(errands)] {
    std::vector<std::function<void()>> ends;
    if (!(isLogWhole ? WaitForDisk(log.Path()) : TidyFile())) {
      ends.push_back([this] { RetrySync(); });
      return ends;
    }
    for (const SyncTask& errand : errands) ends.push_back(errand());
    return ends;
  });
}

void KeyValueStore::Arrive() {
  if (!arriving.valid()) return;
  const auto ends = arriving.get();
  if (IsGone()) return;
  for (const auto& end : ends) end();
}

Task<> KeyValueStore::BringToDisk() {
  waitsUntil = atOnce;
  while ((waitsUntil == atOnce || arriving.valid()) && problem == StorageProblem::None) {
    co_await world->NextPoll();
  }
  if (IsGone()) throw std::runtime_error("nothing is stored in " + path.string() + " any more");
}

// For another thread. Meanwhile commits get into the log alone.
bool KeyValueStore::TidyFile() {
  const std::unique_lock inUse(use, std::try_to_lock);
  return inUse && file.IsOpen() && file.Checkpoint();
}

// Log and file grow with each commit, and no frame can wait until they are tidied up.
KeyValueStore::SyncTask KeyValueStore::ShortenLog() {
  return [this, size = log.Size(), copy = values]() -> std::function<void()> {
    const bool isTidy = TidyFile();
    const fs::path backup = BackupOf(path);
    // One without any value would look damaged.
    const bool isSafe = isTidy && !copy.empty() && IsInPlace() &&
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
  tidiesUp = isInFrame;
  if (isInFrame) return;
  Arrive();
  Flush();
  if (!IsStored() || values.empty()) return;
  if (waitsUntil != never) {
    StartSync(std::launch::deferred);
    Arrive();
    Flush();
  }
  if (!backupIsOld || !IsStored()) return;
  if (file.Checkpoint()) WriteBackup();
}

}  // namespace engine
