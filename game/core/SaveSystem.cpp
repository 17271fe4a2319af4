/*
 * Passes small values to the key-value store of the current world and texts to a
 * TransactionalFiles object that is tied to that store. Files() creates this object when it is
 * first needed, so SetFolder must come before any access to a text. The functions for times and
 * currencies only build keys and convert values on top of the store.
 */
#include "game/core/SaveSystem.h"

#include <charconv>
#include <memory>

#include "engine/device/KeyValueStore.h"
#include "engine/object/Log.h"
#include "engine/time/World.h"
#include "game/core/TransactionalFiles.h"
#include "game/foundation/CurrencyType.h"

namespace game {

namespace {

std::filesystem::path folder;
std::unique_ptr<TransactionalFiles> files;

void TellSaving() { SaveSystem::Saving(); }

TransactionalFiles& Files() {
  engine::KeyValueStore& settings = SaveSystem::Settings();
  // The current world can have another store than before. The files commit together with one
  // store, so they are created anew for the new one.
  if (!files || !files->BelongTo(settings)) {
    // Raise Saving before each commit, so that what its listeners save is part of the commit.
    settings.Committing.Add(&TellSaving);
    files = std::make_unique<TransactionalFiles>(folder, settings);
  }
  return *files;
}

}  // namespace

void SaveSystem::SetFolder(std::filesystem::path saveFolder) {
  folder = std::move(saveFolder);
  // The next access creates the files again, in the new folder.
  files.reset();
}
const std::filesystem::path& SaveSystem::Folder() { return folder; }

engine::KeyValueStore& SaveSystem::Settings() {
  return engine::World::Current().Get<engine::KeyValueStore>();
}

void SaveSystem::SaveText(const std::string& key, std::string text) {
  Files().Save(key, std::move(text));
}

bool SaveSystem::LoadText(const std::string& key, const Check& take) {
  try {
    return Files().Load(key, take);
  } catch (const std::invalid_argument& error) {
    engine::LogError(error.what());
    return false;
  }
}

engine::StorageProblem SaveSystem::ProblemOfReading() {
  // The store comes first: Files() is only reached once the store has been read and isn't gone.
  if (!Settings().IsRead()) return Settings().Problem();
  if (Settings().IsGone()) return Settings().WhyGone();
  return Files().AreLocked() ? engine::StorageProblem::NoAccess : engine::StorageProblem::None;
}

engine::StorageProblem SaveSystem::Problem() {
  engine::StorageProblem problem = Files().Problem();
  // A problem of the files hides one of the store.
  return problem == engine::StorageProblem::None ? Settings().Problem() : problem;
}

const std::map<std::string, RecoveryResult>& SaveSystem::Damaged() { return Files().Damaged(); }

bool SaveSystem::FileExists(const std::string& key) { return Files().Exists(key); }
void SaveSystem::DeleteFile(const std::string& key) { Files().Delete(key); }
void SaveSystem::DeleteFolder(const std::string& key) { Files().DeleteFolder(key); }
std::vector<std::string> SaveSystem::KeysBelow(const std::string& key) {
  return Files().KeysBelow(key);
}

std::int64_t SaveSystem::LoadTime(std::string_view key) {
  std::string text = Settings().GetString(key, "0");
  std::int64_t time = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), time);
  // The whole text must be a number: "12ab" stops at the "a" and gives 0, not 12. Negative numbers
  // and those too large for 64 bits also give 0, as does a missing key through the default "0".
  return error == std::errc() && end == text.data() + text.size() && time >= 0 ? time : 0;
}

void SaveSystem::SaveTime(std::int64_t time, std::string_view key) {
  // Stored as text because such numbers can exceed an int: the seconds since the year 1 are more
  // than 63 billion.
  Settings().SetString(key, std::to_string(time));
}

int SaveSystem::LoadCurrency(CurrencyType currency, const std::string& saveKey) {
  // Must build the key just as SaveCurrency does, or balances that are already saved aren't found.
  return Settings().GetInt(ToPrefsKey(currency) + saveKey);
}

void SaveSystem::SaveCurrency(CurrencyType currency, int value, const std::string& saveKey) {
  Settings().SetInt(ToPrefsKey(currency) + saveKey, value);
}

std::string CharacterKey(std::string_view characterId, std::string_view record) {
  // The character "7" and the record "Bag" give "PlayerData/Char_7/Bag". The slash gives each
  // character a folder, which DeleteFolder and KeysBelow can handle as a whole.
  return "PlayerData/Char_" + std::string(characterId) + "/" + std::string(record);
}

std::string SharedKey(std::string_view record) {
  return "PlayerData/Shared/" + std::string(record);
}

}  // namespace game
