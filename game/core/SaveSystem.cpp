#include "game/core/SaveSystem.h"

#include <charconv>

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

}  // namespace

void SaveSystem::SetFolder(fs::path saveFolder) { folder = std::move(saveFolder); }
const fs::path& SaveSystem::Folder() { return folder; }

engine::SettingsStore& SaveSystem::Settings() {
  return engine::World::Current().Get<engine::SettingsStore>();
}

// Keys hold the ids of characters, which may come from elsewhere with a restored save.
fs::path SaveSystem::FileOf(const std::string& key) {
  return FileSystem::Inside(folder, key + ".qvx");
}

void SaveSystem::SaveText(const std::string& key, std::string_view text) {
  try {
    engine::WriteFile(FileOf(key), text);
  } catch (const fs::filesystem_error& error) {
    engine::LogError(error.what());
  }
}

void SaveSystem::SaveTextWithBackup(const std::string& key, std::string_view text,
                                    const std::function<bool(const std::string&)>& isSound) {
  engine::WriteFileWithBackup(FileOf(key), text, isSound);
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
  FileSystem::DeleteDirectory(FileSystem::Inside(folder, key));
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
