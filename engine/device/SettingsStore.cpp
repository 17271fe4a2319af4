#include "engine/device/SettingsStore.h"

#include "engine/device/Files.h"
#include "engine/object/Log.h"
#include "engine/time/World.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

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

SettingsStore::~SettingsStore() { TidyUp(); }

StorageProblem SettingsStore::Open() {
  std::error_code ignored;
  fs::create_directories(path.parent_path(), ignored);
  if (!lock.Take(path.parent_path())) return StorageProblem::SecondCopy;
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
  const std::vector<SettingsLog::Commit> commits = log.Read();
  // A file without any value is a new one, or was emptied. One with fewer commits than are known
  // has lost its last ones, to a damaged bit or a power cut.
  const bool lacksValues = stored.empty() && fs::exists(BackupOf(path));
  const int known = SettingsLog::NumberOf(stored);
  const bool lacksCommits = !commits.empty() && commits.back().number > known;
  const bool goesOn = lacksCommits && !lacksValues && found == StorageProblem::None &&
                      commits.front().number <= known + 1;
  if (goesOn) {
    SettingsLog::Replay(commits, stored);
  } else if (lacksValues || lacksCommits) {
    found = StorageProblem::Damaged;
  }
  isDamaged = found == StorageProblem::Damaged;
  if (isDamaged) {
    StoredValues older;
    hasLosses = !ReadBackup(commits, older);
    hasUsedBackup = !hasLosses;
    // Half of one commit and half of another would be worse than either. The last one may be
    // missing in the log: what else belonged to it wasn't in place yet.
    const int counted = SettingsLog::NumberOf(older);
    const bool isUpToDate = counted > 0 && counted + 1 >= SettingsLog::NumberOf(stored);
    if (!hasLosses && isUpToDate) stored.clear();
    stored.merge(older);
  }
  // What was set or deleted in the meantime is newer.
  for (const std::string& key : changed) stored.erase(key);
  values.merge(stored);
  isRead = true;
  if (goesOn) {
    for (const SettingsLog::Commit& commit : commits) {
      for (const auto& [key, value] : commit.changes) changed.insert(key);
    }
  }
  if (isDamaged) return StartAnew();
  // After a kill, the log may lack the last commit. A full disk only costs the second copy.
  if (values.empty()) {
    log.BeginAnew();
  } else {
    WriteBackup();
  }
  return found;
}

bool SettingsStore::ReadBackup(const std::vector<SettingsLog::Commit>& commits,
                               StoredValues& stored) const {
  const fs::path backup = BackupOf(path);
  bool isWhole = !commits.empty() && commits.front().number == 1;  // there was none to begin with
  if (fs::exists(backup)) {
    SettingsFile copy;
    isWhole = copy.Open(backup) == StorageProblem::None &&
              copy.Read(stored) == StorageProblem::None && !stored.empty();
    copy.Close();
    if (!isWhole) SetAside(backup);
  }
  SettingsLog::Replay(commits, stored);
  return isWhole;
}

// All that is in memory becomes the backup first, so that a kill on the way loses nothing.
StorageProblem SettingsStore::StartAnew() {
  isDamaged = true;
  file.Close();
  StorageProblem found = WriteBackup();
  if (found != StorageProblem::None) return found;
  WaitForDisk(BackupOf(path));  // nor a power cut
  LogError("the settings in " + path.string() + " are damaged; they are set aside");
  SetAside(path);
  isDamaged = false;
  for (const auto& [key, value] : values) changed.insert(key);
  return file.Open(path);
}

StorageProblem SettingsStore::WriteBackup() {
  const StorageProblem found = SettingsFile::WriteWhole(BackupOf(path), values);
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

void SettingsStore::BeginFrame() { isInFrame = true; }

// On a full disk, files as well as values are in vain each time, and take longest.
void SettingsStore::EndFrame() {
  constexpr double pause = 0.25;  // seconds
  isInFrame = false;
  const double now = world->clock.RealTime();
  if (std::exchange(tidiesUp, false)) {
    TidyUp();
  } else if (problem == StorageProblem::None || now >= nextTry) {
    Flush();
  } else {
    return;
  }
  nextTry = now + pause;
}

void SettingsStore::Flush() {
  if (isInFrame) {
    nextTry = 0;
    return;
  }
  Committing();
  if (changed.empty() && file.IsOpen() && isRead) return;
  StorageProblem found = StorageProblem::None;
  if (!file.IsOpen() || !isRead) found = Open();
  if (found == StorageProblem::None && !changed.empty()) found = Commit();
  if (found != problem && found != StorageProblem::None) {
    LogError("the settings in " + path.string() + " can't be " + (isRead ? "stored" : "read") +
             ": " + std::string(NameOf(found)));
  }
  problem = found;
  if (!isRead || isDamaged) file.Close();
  if (problem == StorageProblem::None) Committed();
}

StorageProblem SettingsStore::Commit() {
  SetInt(SettingsLog::numberKey, SettingsLog::NumberOf(values) + 1);
  StorageProblem found = file.Write(values, changed);
  if (found == StorageProblem::Damaged) {
    found = StartAnew();
    if (found == StorageProblem::None) found = file.Write(values, changed);
  }
  // What could not be stored stays marked, and goes along with the next try.
  if (found != StorageProblem::None) return found;
  log.Add(values, changed);
  changed.clear();
  backupIsOld = true;
  return found;
}

void SettingsStore::TidyUp() {
  tidiesUp = isInFrame;
  if (isInFrame) return;
  Flush();
  TidyingUp();
  if (problem != StorageProblem::None) return;
  file.TidyUp();
  if (backupIsOld && !values.empty()) WriteBackup();
}

}  // namespace engine
