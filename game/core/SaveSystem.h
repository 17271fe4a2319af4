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

// Saves everything that must be there when the game is started again: small values in the key-value
// store (see Settings), and texts in files. The key of a text is its path below the save folder,
// such as "Storage"; see also CharacterKey. SavedRecords.h turns records and lists into texts.
//
// All values and texts that are saved in one frame are stored together at its end. If the process
// is killed, either all of them are there or none. So a trade can't lose one of its sides, as long
// as both are saved in the same frame.
//
// Callers don't have to handle errors. If something can't be written, for example because the disk
// is full, it stays in memory, where loading finds it. It is written as soon as possible, and
// meanwhile the player sees a warning.
class SaveSystem {
 public:
  // Call this once, when the program starts.
  static void SetFolder(std::filesystem::path saveFolder);
  static const std::filesystem::path& Folder();
  static engine::KeyValueStore& Settings();

  using Check = std::function<bool(const std::string&)>;

  static void SaveText(const std::string& key, std::string text);
  // Loads a text: calls `take` with the newest version, then with its backup, until `take` returns
  // true. Damaged versions come last. Returns false if `take` accepts none.
  static bool LoadText(const std::string& key, const Check& take);
  // Raised at the end of each frame, for listeners that save once per frame instead of at every
  // change.
  static inline engine::Event<> Saving;
  // Why existing save data can't be read; None if it can be read. Don't load the next scene while
  // there is such a problem: the game would treat the player as a new one and overwrite the save
  // data.
  static engine::StorageProblem ProblemOfReading();
  // Why saved data isn't safe on the disk yet; None if it is.
  static engine::StorageProblem Problem();
  // The texts that this run has found damaged, by key.
  static const std::map<std::string, RecoveryResult>& Damaged();

  static bool FileExists(const std::string& key);
  static void DeleteFile(const std::string& key);
  static void DeleteFolder(const std::string& key);
  // Returns the keys of all texts below a folder, for backup copies of all save data.
  static std::vector<std::string> KeysBelow(const std::string& key);

  // Load and save a time or another large number, which is stored as text. LoadTime returns 0 if
  // the text isn't a number.
  static std::int64_t LoadTime(std::string_view key);
  static void SaveTime(std::int64_t time, std::string_view key);

  // The balance of a currency. saveKey says whose it is, for example the id of a character.
  static int LoadCurrency(CurrencyType currency, const std::string& saveKey);
  static void SaveCurrency(CurrencyType currency, int value, const std::string& saveKey);
};

// Returns the key of a record that belongs to one character.
std::string CharacterKey(std::string_view characterId, std::string_view record);
// Returns the key of a record that all characters share.
std::string SharedKey(std::string_view record);

}  // namespace game
