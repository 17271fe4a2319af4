#include "engine/device/SettingsStore.h"

#include <algorithm>
#include <chrono>

#include "engine/device/Files.h"
#include "engine/object/Log.h"
#include "engine/time/World.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

// Stands in a backup with all that a run had when another machine's file came. No log goes on from
// there, and what can be read of that file belongs to somebody else.
constexpr const char* gaveWayKey = "GaveWay";

void SetAside(const fs::path& damaged) {
  const std::string aside = PlaceAside(damaged);
  std::error_code ignored;
  for (const char* part : {"", "-wal", "-shm"}) {
    fs::rename(damaged.string() + part, aside + part, ignored);
  }
}

}  // namespace

SettingsStore::SettingsStore(const fs::path& ownPath) : path(ownPath), log(ownPath) { Flush(); }

SettingsStore::SettingsStore(World& ownWorld, const fs::path& ownPath) : SettingsStore(ownPath) {
  world = &ownWorld;
  ownWorld.Input.Add(this, &SettingsStore::BeginFrame);
  ownWorld.FrameEnded.Add(this, &SettingsStore::EndFrame);
}

SettingsStore::~SettingsStore() {
  TidyUp();
  if (IsGone()) file.Abandon();
}

StorageProblem SettingsStore::Open() {
  if (!isRead) {
    std::error_code ignored;
    fs::create_directories(path.parent_path(), ignored);
    if (!lock.Take(path.parent_path())) return StorageProblem::SecondCopy;
  }
  if (isDamaged) return StartAnew();
  // Another program may look at the file for a moment. Later on, the game can't stand still for it.
  constexpr int patience = 1000;  // milliseconds
  StorageProblem found = file.Open(path, problem == StorageProblem::None ? patience : 0);
  if (found == StorageProblem::None && !isRead) return Read();
  if (found != StorageProblem::Damaged) return found;
  return isRead ? StartAnew() : Read();
}

StorageProblem SettingsStore::Read() {
  StoredValues stored;
  StorageProblem found = file.IsOpen() ? file.Read(stored) : StorageProblem::Damaged;
  if (found != StorageProblem::None && found != StorageProblem::Damaged) return found;
  stored.erase(gaveWayKey);  // somebody has put the backup there
  std::vector<SettingsLog::Commit> commits = log.Read();
  // A file without any value is a new one, or was emptied. One with fewer commits than are known
  // has lost its last ones, to a damaged bit or a power cut.
  const bool lacksValues = stored.empty() && fs::exists(BackupOf(path));
  const bool lacksCommits =
      !commits.empty() && commits.back().number > SettingsLog::NumberOf(stored);
  const bool goesOn = lacksCommits && !lacksValues && found == StorageProblem::None &&
                      SettingsLog::Replay(commits, stored);
  if (!goesOn && (lacksValues || lacksCommits)) found = StorageProblem::Damaged;
  isDamaged = found == StorageProblem::Damaged;
  if (isDamaged) {
    StoredValues older;
    const bool wasNew = !commits.empty() && commits.front().first == 1;
    hasLosses = fs::exists(BackupOf(path)) ? !ReadBackup(older) : !wasNew;
    const bool isAll = older.erase(gaveWayKey) > 0;
    if (isAll) {
      stored.clear();
      commits.clear();
    }
    const bool isWhole = SettingsLog::Replay(commits, older);
    hasLosses |= !isWhole;
    hasUsedBackup = !hasLosses;
    // Half of one commit and half of another would be worse than either. The last one may be
    // missing in the log: what else belongs to it waits for the disk.
    const int counted = SettingsLog::NumberOf(older);
    const bool isUpToDate = isWhole && counted > 0 && counted + 1 >= SettingsLog::NumberOf(stored);
    if (!hasLosses && isUpToDate) stored.clear();
    stored.merge(older);
    const bool isMixed = hasLosses || !isUpToDate || (commits.empty() && !isAll);
    if (isMixed) stored.insert_or_assign(mixedKey, 1);
  }
  // What was set or deleted in the meantime is newer.
  for (const std::string& key : changed) stored.erase(key);
  values.merge(stored);
  isRead = true;
  waitsUntil = Now();  // a killed game may have left what the disk hasn't got
  if (goesOn) {
    for (const SettingsLog::Commit& commit : commits) {
      for (const auto& [key, value] : commit.changes) lacking.insert(key);
    }
  }
  if (isDamaged) return StartAnew();
  if (!commits.empty() && commits.back().number == SettingsLog::NumberOf(values)) {
    // The disk may not have the file's last commits yet: after a power cut, all of it counts.
    log.GoOn();
  } else if (values.empty()) {
    log.BeginAnew();
  } else {
    // The log was full, say. Before it forgets what it has, the disk must have the file's commits.
    if (!commits.empty()) WaitForDisk(Commits());
    // A full disk only costs the second copy.
    if (WriteBackup() != StorageProblem::None) log.GoOn();
  }
  return found;
}

bool SettingsStore::ReadBackup(StoredValues& stored) const {
  SettingsFile copy;
  const bool isWhole = copy.Open(BackupOf(path)) == StorageProblem::None &&
                       copy.Read(stored) == StorageProblem::None && !stored.empty();
  copy.Close();
  if (!isWhole) SetAside(BackupOf(path));
  return isWhole;
}

// All that is in memory becomes the backup first, so that a kill on the way loses nothing.
StorageProblem SettingsStore::StartAnew() {
  Arrive();  // that thread may be at these files, too
  isDamaged = true;
  file.Close();
  StorageProblem found = WriteBackup();
  if (found != StorageProblem::None) return found;
  WaitForDisk(BackupOf(path));  // nor a power cut
  LogError("the settings in " + path.string() + " are damaged; they are set aside");
  SetAside(path);
  isDamaged = false;
  for (const auto& [key, value] : values) lacking.insert(key);
  return file.Open(path);
}

StorageProblem SettingsStore::WriteBackup() {
  const StorageProblem found =
      IsGone() ? StorageProblem::DiskError : SettingsFile::WriteWhole(BackupOf(path), values);
  backupIsOld = found != StorageProblem::None;
  if (!backupIsOld) log.BeginAnew();
  return found;
}

int SettingsStore::GetInt(std::string_view key, int otherwise) const {
  auto found = values.find(key);
  const int* value = found == values.end() ? nullptr : std::get_if<int>(&found->second);
  return value ? *value : otherwise;
}

float SettingsStore::GetFloat(std::string_view key, float otherwise) const {
  auto found = values.find(key);
  const float* value = found == values.end() ? nullptr : std::get_if<float>(&found->second);
  return value ? *value : otherwise;
}

std::string SettingsStore::GetString(std::string_view key, std::string_view otherwise) const {
  auto found = values.find(key);
  const auto* value = found == values.end() ? nullptr : std::get_if<std::string>(&found->second);
  return value ? *value : std::string(otherwise);
}

void SettingsStore::Set(std::string_view key, StoredValue value) {
  values.insert_or_assign(std::string(key), std::move(value));
  changed.emplace(key);
}

void SettingsStore::Delete(std::string_view key) {
  auto found = values.find(key);
  if (found != values.end()) {
    values.erase(found);
  } else if (isRead) {
    return;
  }
  changed.emplace(key);
}

double SettingsStore::Now() const { return world ? world->clock.RealTime() : 0; }

void SettingsStore::BeginFrame() { isInFrame = true; }

// On a full disk, files as well as values are in vain each time, and take longest.
void SettingsStore::EndFrame() {
  constexpr double pause = 0.25;  // seconds
  isInFrame = false;
  const double now = Now();
  const bool isOnTheWay = arriving.valid();
  if (isOnTheWay && arriving.wait_for(std::chrono::seconds(0)) == std::future_status::ready) {
    Arrive();
  }
  if (std::exchange(tidiesUp, false)) {
    TidyUp();
  } else if (problem == StorageProblem::None || now >= nextTry) {
    Flush();
  } else {
    return;
  }
  nextTry = now + pause;
  if (!isOnTheWay && IsStored() && now >= std::min(restsUntil, waitsUntil)) {
    SetOut(std::launch::async);
  }
}

StorageProblem SettingsStore::WhyGone() const {
  if (problem == StorageProblem::DiskGone || problem == StorageProblem::Replaced) return problem;
  if (!isRead) return StorageProblem::None;
  if (!lock.Holds(path.parent_path())) return StorageProblem::DiskGone;
  return file.IsReplaced() ? StorageProblem::Replaced : StorageProblem::None;
}

// The next run takes the new file, unless that is damaged: perhaps only half of it has come. With
// the logs of this run, it would look as if it lacked their commits.
void SettingsStore::GiveWay() {
  Arrive();  // that thread may be at these files, too
  Committing();
  const fs::path aside = PlaceAside(path), backup = BackupOf(path);
  SettingsFile::WriteWhole(aside, values);  // somebody may miss them
  StoredValues all = values;
  all.insert_or_assign(gaveWayKey, 1);
  SettingsFile::WriteWhole(backup, all);
  std::error_code ignored;
  fs::remove(Commits(), ignored);
  log.End();
  for (const fs::path& copy : {aside, backup}) WaitForDisk(copy);
}

void SettingsStore::Flush() {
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
  if (changed.empty() && lacking.empty() && file.IsOpen() && isRead) return;
  std::unique_lock inUse(use, std::try_to_lock);
  StorageProblem found = StorageProblem::None;
  if (inUse && (!file.IsOpen() || !isRead)) found = Open();
  if (isRead && !changed.empty()) Commit();
  if (!inUse) return;  // it is being tidied up, and gets its share in the next frame
  if (found == StorageProblem::None && !lacking.empty()) found = Store();
  if (found != problem && found != StorageProblem::None) {
    LogError("the settings in " + path.string() + " can't be " + (isRead ? "stored" : "read") +
             ": " + std::string(NameOf(found)));
  }
  problem = found;
  if (!isRead || isDamaged) file.Close();
  inUse.unlock();
  if (problem == StorageProblem::None) Committed();
}

// Into the log first, which nobody ever holds up: there the next game finds what the file lacks.
void SettingsStore::Commit() {
  SetInt(SettingsLog::numberKey, SettingsLog::NumberOf(values) + 1);
  log.Add(values, changed);
  lacking.merge(std::exchange(changed, {}));
}

StorageProblem SettingsStore::Store() {
  StorageProblem found = file.Write(values, lacking);
  if (found == StorageProblem::Damaged) {
    found = StartAnew();
    if (found == StorageProblem::None) found = file.Write(values, lacking);
  }
  // What could not be stored stays marked, and goes along with the next try.
  if (found != StorageProblem::None) return found;
  lacking.clear();
  log.Add(values, {});  // it may have lacked room, too
  backupIsOld = true;
  constexpr double rest = 1, patience = 3;  // seconds
  restsUntil = Now() + rest;
  waitsUntil = std::min(waitsUntil, Now() + patience);
  return found;
}

void SettingsStore::SetOutAgain() {
  constexpr double pause = 2;  // seconds
  waitsUntil = std::min(waitsUntil, Now() + pause);
}

void SettingsStore::SetOut(std::launch how) {
  constexpr std::uintmax_t enough = 2 << 20;
  restsUntil = waitsUntil = never;
  std::vector<Errand> errands;
  SettingOut(errands);
  std::error_code missing;
  const bool isLong = fs::file_size(Commits(), missing) > enough && !missing;
  // The very first write waits for the disk, too.
  if (isFresh || isLong) errands.push_back(ShortenLog());
  // Never opens the store's own file: closing it again would take the database's locks away.
  arriving = std::async(how, [this, errands = std::move(errands)] {
    std::vector<std::function<void()>> ends;
    if (!WaitForDisk(Commits())) {
      ends.push_back([this] { SetOutAgain(); });
      return ends;
    }
    for (const Errand& errand : errands) ends.push_back(errand());
    return ends;
  });
}

void SettingsStore::Arrive() {
  if (!arriving.valid()) return;
  const auto ends = arriving.get();
  if (IsGone()) return;
  for (const auto& end : ends) end();
}

Task<> SettingsStore::BringToDisk() {
  waitsUntil = atOnce;
  while ((waitsUntil == atOnce || arriving.valid()) && problem == StorageProblem::None) {
    co_await world->LaterInFrames();
  }
  if (IsGone()) throw std::runtime_error("nothing is stored in " + path.string() + " any more");
}

// Log and file grow with each commit, and no frame can wait until they are tidied up.
SettingsStore::Errand SettingsStore::ShortenLog() {
  return [this, size = log.Size(), copy = values]() -> std::function<void()> {
    if (const std::unique_lock inUse(use, std::try_to_lock); inUse && file.IsOpen()) file.TidyUp();
    const fs::path backup = BackupOf(path);
    // One without any value would look damaged.
    const bool isSafe = !copy.empty() && IsInPlace() &&
                        SettingsFile::WriteWhole(backup, copy) == StorageProblem::None &&
                        WaitForDisk(backup);
    return [this, size, isSafe] {
      if (!isSafe) return;
      log.ForgetFirst(size);
      isFresh = false;
    };
  };
}

void SettingsStore::TidyUp() {
  tidiesUp = isInFrame;
  if (isInFrame) return;
  Arrive();
  Flush();
  if (!IsStored() || values.empty()) return;
  if (waitsUntil != never) {
    SetOut(std::launch::deferred);
    Arrive();
    Flush();
  }
  if (!backupIsOld || !IsStored()) return;
  file.TidyUp();
  WriteBackup();
}

}  // namespace engine
