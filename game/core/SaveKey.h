#pragma once

#include <string>

namespace game {

// Where one thing is kept for each character: under a word and the character's id. Whoever saves it
// declares the key once, as a static object in its source file:
//
//   const SaveKey expKey("CurrentExp", SaveKey::Kind::Number);
//   settings.SetFloat(expKey.Of(id), exp);
//
// With this alone it goes when the character is deleted, and whoever copies a character finds it.
// Records below the character's own folder (see CharacterKey) need none: they go with the folder.
class SaveKey {
 public:
  // In the settings store, or as a file.
  enum class Kind { Number, Text, List, ListFile, File };

  SaveKey(std::string firstWord, Kind ownKind);
  ~SaveKey();
  SaveKey(const SaveKey&) = delete;
  SaveKey& operator=(const SaveKey&) = delete;

  std::string Of(const std::string& characterId) const { return word + characterId; }

  // Leaves nothing under any key. Lists become empty rather than none: a file that is missing
  // could be looked for in older places.
  static void ClearAll(const std::string& characterId);

 private:
  std::string word;
  Kind kind;
};

}  // namespace game
