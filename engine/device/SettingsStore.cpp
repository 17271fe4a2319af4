#include "engine/device/SettingsStore.h"

#include "engine/device/Files.h"
#include "engine/object/Log.h"
#include "engine/time/World.h"

namespace engine {

namespace fs = std::filesystem;

SettingsStore::SettingsStore(const fs::path& ownPath) : path(ownPath) { Flush(); }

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
  // A file without any value is a new one, or was emptied.
  fs::path backup = BackupOf(path);
  if (stored.empty() && fs::exists(backup)) found = StorageProblem::Damaged;
  isDamaged = found == StorageProblem::Damaged;
  if (isDamaged) {
    SettingsFile copy;
    StoredValues older;
    StorageProblem inBackup = fs::exists(backup) ? copy.Open(backup) : StorageProblem::Damaged;
    if (inBackup == StorageProblem::None) inBackup = copy.Read(older);
    copy.Close();
    hasLosses = inBackup != StorageProblem::None || older.empty();
    if (hasLosses) SetAside(backup);
    stored.merge(older);
  }
  // What was set or deleted in the meantime is newer.
  for (const std::string& key : changed) stored.erase(key);
  values.merge(stored);
  isRead = true;
  return isDamaged ? StartAnew() : found;
}

// All that is in memory becomes the backup first, so that a kill on the way loses nothing.
StorageProblem SettingsStore::StartAnew() {
  isDamaged = true;
  file.Close();
  StorageProblem found = SettingsFile::WriteWhole(BackupOf(path), values);
  if (found != StorageProblem::None) return found;
  LogError("the settings in " + path.string() + " are damaged; they are set aside");
  SetAside(path);
  isDamaged = false;
  for (const auto& [key, value] : values) changed.insert(key);
  return file.Open(path);
}

void SettingsStore::SetAside(const fs::path& damaged) const {
  int number = 1;
  auto name = [&] { return damaged.string() + ".damaged" + std::to_string(number); };
  while (fs::exists(name())) ++number;
  std::error_code ignored;
  for (const char* part : {"", "-wal", "-shm"}) {
    fs::rename(damaged.string() + part, name() + part, ignored);
  }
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
  if (found == StorageProblem::None && !changed.empty()) {
    found = file.Write(values, changed);
    if (found == StorageProblem::Damaged) {
      found = StartAnew();
      if (found == StorageProblem::None) found = file.Write(values, changed);
    }
    // What could not be stored stays marked, and goes along with the next try.
    if (found == StorageProblem::None) {
      changed.clear();
      backupIsOld = true;
    }
  }
  if (found != problem && found != StorageProblem::None) {
    LogError("the settings in " + path.string() + " can't be " + (isRead ? "stored" : "read") +
             ": " + std::string(NameOf(found)));
  }
  problem = found;
  if (!isRead || isDamaged) file.Close();
  if (problem == StorageProblem::None) Committed();
}

void SettingsStore::TidyUp() {
  tidiesUp = isInFrame;
  if (isInFrame) return;
  Flush();
  if (problem != StorageProblem::None) return;
  file.TidyUp();
  if (!backupIsOld || values.empty()) return;
  backupIsOld = SettingsFile::WriteWhole(BackupOf(path), values) != StorageProblem::None;
}

}  // namespace engine
