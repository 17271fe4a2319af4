#include "game/core/SaveSystem.h"

#include <algorithm>
#include <charconv>
#include <stdexcept>

#include "engine/device/Files.h"
#include "engine/device/Log.h"
#include "engine/device/SettingsStore.h"
#include "engine/time/World.h"

namespace game {

namespace fs = std::filesystem;

namespace {

fs::path folder;

// Keys hold the ids of characters, which may come from elsewhere with a restored save.
fs::path Inside(const std::string& key) {
  fs::path path(key);
  bool leaves = path.is_absolute() || path.empty() || std::ranges::any_of(path, [](const auto& part) {
                  return part == "..";
                });
  if (leaves) throw std::invalid_argument("\"" + key + "\" leads out of the save folder");
  return folder / path;
}

}  // namespace

void SaveSystem::SetFolder(fs::path saveFolder) { folder = std::move(saveFolder); }
const fs::path& SaveSystem::Folder() { return folder; }

engine::SettingsStore& SaveSystem::Settings() {
  return engine::World::Current().Get<engine::SettingsStore>();
}

fs::path SaveSystem::FileOf(const std::string& key) { return Inside(key + ".qvx"); }

void SaveSystem::SaveText(const std::string& key, std::string_view text) {
  try {
    engine::WriteFile(FileOf(key), text);
  } catch (const fs::filesystem_error& error) {
    engine::LogError(error.what());
  }
}

void SaveSystem::SaveTextWithBackup(const std::string& key, std::string_view text,
                                    const std::function<bool(const std::string&)>& isSound) {
  try {
    engine::WriteFileWithBackup(FileOf(key), text, isSound);
  } catch (const fs::filesystem_error& error) {
    engine::LogError(error.what());
  }
}

bool SaveSystem::LoadText(const std::string& key,
                          const std::function<bool(const std::string&)>& take) {
  fs::path file = FileOf(key);
  for (const fs::path& path : {file, engine::BackupOf(file)}) {
    auto text = engine::ReadFile(path);
    if (text && !text->empty() && take(*text)) return true;
  }
  return false;
}

bool SaveSystem::FileExists(const std::string& key) { return fs::exists(FileOf(key)); }

void SaveSystem::DeleteFile(const std::string& key) {
  std::error_code missing;
  fs::remove(FileOf(key), missing);
  fs::remove(engine::BackupOf(FileOf(key)), missing);
}

void SaveSystem::DeleteFolder(const std::string& key) {
  std::error_code missing;
  fs::remove_all(Inside(key), missing);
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

std::string CharacterKey(std::string_view characterId, std::string_view record) {
  return "PlayerData/Char_" + std::string(characterId) + "/" + std::string(record);
}

std::string SharedKey(std::string_view record) { return "PlayerData/Shared/" + std::string(record); }

}  // namespace game
