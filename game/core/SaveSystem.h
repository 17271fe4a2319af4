#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/device/StorageProblem.h"
#include "engine/object/Event.h"

namespace engine {
class KeyValueStore;
}

namespace game {

enum class CurrencyType : int;
enum class RecoveryResult;

// Where everybody keeps what must be there the next time: small values in the settings store, and
// one text a key in files. A key is a path below the save folder ("Storage", or "Events" of a
// character, see CharacterKey). SavedRecords.h turns records and lists into such texts.
//
// What one frame saves, values and files, is stored together at its end: after a kill all of it is
// there or nothing. So "this for that" needs no care, as long as both happen in one frame.
//
// Whoever saves needn't care for failures either. What can't be written, because the disk is full,
// say, is kept in memory, where loading finds it, and tried again until it is safe; meanwhile the
// player is told.
class SaveSystem {
 public:
  // Once, when the program starts.
  static void SetFolder(std::filesystem::path saveFolder);
  static const std::filesystem::path& Folder();
  static engine::KeyValueStore& Settings();

  using Check = std::function<bool(const std::string&)>;

  static void SaveText(const std::string& key, std::string text);
  // Offers the newest text, then its backup, until one is taken; what is damaged last. False when
  // none is.
  static bool LoadText(const std::string& key, const Check& take);
  // At the end of each frame, for who would rather save once than at every change.
  static inline engine::Event<> Saving;
  // Why something that is there can't be read. No scene can begin without it.
  static engine::StorageProblem ProblemOfReading();
  // Why something that was saved isn't safe yet.
  static engine::StorageProblem Problem();
  // What this run has found damaged on the disk, by key.
  static const std::map<std::string, RecoveryResult>& Damaged();

  static bool FileExists(const std::string& key);
  static void DeleteFile(const std::string& key);
  static void DeleteFolder(const std::string& key);
  // Of every text below a folder, for copies of all that is saved.
  static std::vector<std::string> KeysBelow(const std::string& key);

  // Seconds and other large numbers, kept as text. What isn't a plain number reads as 0.
  static std::int64_t LoadTime(std::string_view key);
  static void SaveTime(std::int64_t time, std::string_view key);

  // How much of it the owner of this key has: "Gold" and the id of a character, say.
  static int LoadCurrency(CurrencyType currency, const std::string& saveKey);
  static void SaveCurrency(CurrencyType currency, int value, const std::string& saveKey);
};

// The key of a record that belongs to one character.
std::string CharacterKey(std::string_view characterId, std::string_view record);
// Of one that all characters share.
std::string SharedKey(std::string_view record);

}  // namespace game
