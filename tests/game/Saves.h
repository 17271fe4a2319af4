// Reads all values and files from a save folder, as a game that starts there would find them.
#pragma once

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/device/Files.h"
#include "engine/device/KeyValueStore.h"
#include "game/core/SaveSystem.h"
#include "game/core/TransactionalFiles.h"

namespace game {

using Texts = std::map<std::string, std::string>;

inline Texts ReadSaves(const std::filesystem::path& folder,
                       std::map<std::string, RecoveryResult>* damaged = nullptr) {
  engine::KeyValueStore settings(folder / "settings");
  TransactionalFiles files(folder, settings);
  settings.SyncToDisk();  // finishes writes that were interrupted
  Texts saved;
  for (const auto& [key, value] : settings.All()) {
    if (key == engine::KeyValueLog::numberKey) continue;
    std::visit([&](const auto& each) { saved[key] = engine::ToJson(each); }, value);
  }
  for (std::filesystem::path file : engine::FilesBelow(folder)) {
    if (file.extension() == ".backup") file.replace_extension();
    if (file.extension() != ".qvx") continue;
    const std::string key = file.replace_extension();
    files.Load(key, [&](const std::string& text) {
      saved[key + ", a file"] = text;
      return true;
    });
  }
  if (damaged) *damaged = files.Damaged();
  return saved;
}

// Whether all saved files are written and have a backup. That is the case a moment after the last
// change.
inline bool AreKeptTwice(const std::filesystem::path& folder) {
  const auto& values = SaveSystem::Settings().All();
  const auto unfinished = values.lower_bound("File/");
  if (unfinished != values.end() && unfinished->first.starts_with("File/")) return false;
  return std::ranges::all_of(engine::FilesBelow(folder), [&folder](const auto& file) {
    if (file.extension() != ".qvx") return true;
    const auto path = folder / file;
    return engine::ReadFile(path) == engine::ReadFile(engine::BackupOf(path));
  });
}

}  // namespace game
