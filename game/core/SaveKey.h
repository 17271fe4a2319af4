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

// What is kept under one key, as a copy of a character carries it.
struct KeptValue {
  std::string key;  // without the character's id
  KeptAs kind = KeptAs::Int;
  std::string value;

  static void Describe(engine::Description<KeptValue>& d);
};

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

  // Everything but what is kept under these words, for a copy of the character; and back from
  // there, so that nothing else stays.
  using Words = std::set<std::string>;
  static std::vector<KeptValue> CopyAll(const std::string& characterId, const Words& but);
  static void RestoreAll(const std::string& characterId, const std::vector<KeptValue>& copy,
                         const Words& but);

 private:
  std::string word;
  Kind kind;
};

}  // namespace game
