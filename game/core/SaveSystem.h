#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <string>
#include <string_view>

namespace engine {
class SettingsStore;
}

namespace game {

enum class CurrencyType : int;

// Where everybody keeps what must be there the next time: small values in the settings store, and
// one text a key in files. A key is a path below the save folder ("Storage", or "Events" of a
// character, see CharacterKey). SavedRecords.h turns records and lists into such texts.
//
// A game that is killed while saving leaves the last save or the new one, whole.
class SaveSystem {
 public:
  // Once, when the program starts.
  static void SetFolder(std::filesystem::path saveFolder);
  static const std::filesystem::path& Folder();
  static engine::SettingsStore& Settings();

  // A failure is logged, and the old text stays.
  static void SaveText(const std::string& key, std::string_view text);
  // Keeps the text before as a backup, if "isSound" says that it is worth it. For what must not be
  // lost unnoticed: throws std::filesystem::filesystem_error when it can't be written.
  static void SaveTextWithBackup(const std::string& key, std::string_view text,
                                 const std::function<bool(const std::string&)>& isSound);
  // Offers the file, then its backup, until one is taken. False when none is.
  static bool LoadText(const std::string& key, const std::function<bool(const std::string&)>& take);

  static bool FileExists(const std::string& key);
  // With its backup, or the next load would bring it back.
  static void DeleteFile(const std::string& key);
  static void DeleteFolder(const std::string& key);

  // Seconds and other large numbers, kept as text. What isn't a plain number reads as 0.
  static std::int64_t LoadTime(std::string_view key);
  static void SaveTime(std::int64_t time, std::string_view key);

  // How much of it the owner of this key has: "Gold" and the id of a character, say.
  static int LoadCurrency(CurrencyType currency, const std::string& saveKey);
  // Forced, it is safe when the call returns, rather than at the end of the frame.
  static void SaveCurrency(CurrencyType currency, int value, const std::string& saveKey,
                           bool forceSave);

 private:
  static std::filesystem::path FileOf(const std::string& key);
};

// The key of a record that belongs to one character.
std::string CharacterKey(std::string_view characterId, std::string_view record);
// Of one that all characters share.
std::string SharedKey(std::string_view record);

}  // namespace game
