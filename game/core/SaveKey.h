#pragma once

#include <set>
#include <string>
#include <vector>

#include "engine/content/Enum.h"

namespace engine {
template <class T>
class Description;
}

namespace game {

ENGINE_ENUM(KeptAs, int, Int, Float, Text, File);

// One value of a character in a backup copy of the save data. The game saves it under a SaveKey.
struct KeptValue {
  std::string key;  // without the character's id
  KeptAs kind = KeptAs::Int;
  std::string value;

  static void Describe(engine::Description<KeptValue>& d);
};

// The key under which a value is saved for each character: a word, followed by the character's id.
// The code that saves the value declares the key once, as a static object in its source file:
//
//   const SaveKey expKey("CurrentExp", SaveKey::Kind::Number);
//   settings.SetFloat(expKey.Of(id), exp);
//
// Because the key is declared, the value is deleted with the character and is part of the
// character's backup copies. Records in the character's own folder (see CharacterKey) need no
// SaveKey, because the whole folder is deleted and copied.
class SaveKey {
 public:
  // The form in which the value is saved. The first three are in the key-value store, the last two
  // are files.
  enum class Kind { Number, Text, List, ListFile, File };

  SaveKey(std::string firstWord, Kind ownKind);
  ~SaveKey();
  SaveKey(const SaveKey&) = delete;
  SaveKey& operator=(const SaveKey&) = delete;

  std::string Of(const std::string& characterId) const { return word + characterId; }

  // Deletes the values of all keys. Lists are replaced by empty lists: if a list's file were
  // missing, loading might look for the list where old versions of the game saved it.
  static void ClearAll(const std::string& characterId);

  // CopyAll and RestoreAll handle the values of all keys, except those whose first word is in
  // `but`. RestoreAll also deletes values that the copy doesn't contain.
  using Words = std::set<std::string>;
  static std::vector<KeptValue> CopyAll(const std::string& characterId, const Words& but);
  static void RestoreAll(const std::string& characterId, const std::vector<KeptValue>& copy,
                         const Words& but);

 private:
  std::string word;
  Kind kind;
};

}  // namespace game
