#include "game/core/SaveSystem.h"

#include <charconv>
#include <map>
#include <unordered_map>

#include "engine/device/Files.h"
#include "engine/device/SettingsStore.h"
#include "engine/object/Log.h"
#include "engine/time/World.h"
#include "game/core/FileSystem.h"
#include "game/foundation/CurrencyType.h"

namespace game {

namespace fs = std::filesystem;

namespace {

fs::path folder;

// What couldn't be written yet, by key.
struct Unsaved {
  std::string text;
  SaveSystem::Check isSound;  // none: without a backup
};
std::map<std::string, Unsaved> unsaved;
engine::StorageProblem problem = engine::StorageProblem::None;
double nextTry = 0;  // in real time

// Tells whether a file is still as this run has written it. To read a long list only to see that it
// is sound takes longer than to save it.
struct Stamp {
  fs::file_time_type time;
  std::uintmax_t size;

  explicit Stamp(const fs::path& file)
      : time(fs::last_write_time(file)), size(fs::file_size(file)) {}
  bool operator==(const Stamp&) const = default;
};
std::unordered_map<std::string, Stamp> written;

bool Write(const std::string& key, const fs::path& file, std::string_view text,
           const SaveSystem::Check& isSound) {
  try {
    if (isSound) {
      engine::WriteFileWithBackup(file, text, [&](const fs::path& before) {
        auto known = written.find(key);
        if (known != written.end() && known->second == Stamp(before)) return true;
        const auto read = engine::ReadFile(before);
        return read && isSound(*read);
      });
      written.insert_or_assign(key, Stamp(file));
    } else {
      engine::WriteFile(file, text);
    }
    return true;
  } catch (const fs::filesystem_error& error) {
    engine::StorageProblem found = engine::ProblemOf(error.code());
    if (found != problem) engine::LogError(error.what());
    problem = found;
    return false;
  }
}

}  // namespace

void SaveSystem::SetFolder(fs::path saveFolder) {
  folder = std::move(saveFolder);
  unsaved.clear();
  written.clear();
}
const fs::path& SaveSystem::Folder() { return folder; }

engine::SettingsStore& SaveSystem::Settings() {
  return engine::World::Current().Get<engine::SettingsStore>();
}

// Keys hold the ids of characters, which may come from elsewhere with a restored save.
fs::path SaveSystem::FileOf(const std::string& key) {
  return FileSystem::Inside(folder, key + ".qvx");
}

bool SaveSystem::Save(const std::string& key, std::string_view text, const Check& isSound) {
  if (Write(key, FileOf(key), text, isSound)) {
    unsaved.erase(key);
    if (!unsaved.empty()) TryAgain();
    return true;
  }
  if (unsaved.empty()) engine::World::Current().FrameEnded.Add(&SaveSystem::TryAgain);
  unsaved[key] = {std::string(text), isSound};
  return false;
}

void SaveSystem::TryAgain() {
  constexpr double pause = 2;  // seconds
  engine::World& world = engine::World::Current();
  if (world.clock.RealTime() < nextTry) return;
  nextTry = world.clock.RealTime() + pause;
  std::erase_if(unsaved, [](const auto& each) {
    return Write(each.first, FileOf(each.first), each.second.text, each.second.isSound);
  });
  if (unsaved.empty()) world.FrameEnded.Remove(&SaveSystem::TryAgain);
}

engine::StorageProblem SaveSystem::Problem() {
  return unsaved.empty() ? Settings().Problem() : problem;
}

bool SaveSystem::LoadText(const std::string& key, const Check& take) {
  auto newest = unsaved.find(key);
  if (newest != unsaved.end() && take(newest->second.text)) return true;
  fs::path file;
  try {
    file = FileOf(key);
  } catch (const std::invalid_argument& error) {
    engine::LogError(error.what());
    return false;
  }
  for (const fs::path& path : {file, engine::BackupOf(file)}) {
    auto text = engine::ReadFile(path);
    if (text && !text->empty() && take(*text)) return true;
  }
  return false;
}

bool SaveSystem::FileExists(const std::string& key) {
  return unsaved.contains(key) || fs::exists(FileOf(key));
}

// The backup first: whoever is killed in between must not find the old text again.
void SaveSystem::DeleteFile(const std::string& key) {
  unsaved.erase(key);
  std::error_code missing;
  fs::remove(engine::BackupOf(FileOf(key)), missing);
  fs::remove(FileOf(key), missing);
}

void SaveSystem::DeleteFolder(const std::string& key) {
  FileSystem::DeleteDirectory(FileSystem::Inside(folder, key));
  std::erase_if(unsaved, [&key](const auto& each) { return each.first.starts_with(key + "/"); });
}

std::int64_t SaveSystem::LoadTime(std::string_view key) {
  std::string text = Settings().GetString(key, "0");
  std::int64_t time = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), time);
  return error == std::errc() && end == text.data() + text.size() && time >= 0 ? time : 0;
}

void SaveSystem::SaveTime(std::int64_t time, std::string_view key) {
  Settings().SetString(key, std::to_string(time));
}

int SaveSystem::LoadCurrency(CurrencyType currency, const std::string& saveKey) {
  return Settings().GetInt(ToPrefsKey(currency) + saveKey);
}

void SaveSystem::SaveCurrency(CurrencyType currency, int value, const std::string& saveKey,
                              bool forceSave) {
  Settings().SetInt(ToPrefsKey(currency) + saveKey, value);
  if (forceSave) Settings().Flush();
}

std::string CharacterKey(std::string_view characterId, std::string_view record) {
  return "PlayerData/Char_" + std::string(characterId) + "/" + std::string(record);
}

std::string SharedKey(std::string_view record) {
  return "PlayerData/Shared/" + std::string(record);
}

}  // namespace game
