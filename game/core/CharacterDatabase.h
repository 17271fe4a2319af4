#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/object/Event.h"
#include "game/foundation/Class.h"

namespace game {

// The player's characters: their order, which one is selected, and what menus show of them. Each
// has an id of eight hexadecimal digits, which is part of the keys of everything that is saved for
// the character.
class CharacterDatabase {
 public:
  // In the order in which they were created.
  static std::vector<std::string> CharacterIds();
  // Empty if there are no characters.
  static std::string CurrentCharId();
  static std::string CurrentCharName() { return GetName(CurrentCharId()); }
  static std::string CurrentCharClass() { return GetClass(CurrentCharId()); }
  static int CurrentCharLvl() { return GetLvl(CurrentCharId()); }

  static std::string GetName(const std::string& id);
  static void SetName(const std::string& id, std::string_view name);
  static std::string GetClass(const std::string& id);
  static void SetClass(const std::string& id, std::string_view name);
  static int GetLvl(const std::string& id);
  static void SetLvl(const std::string& id, int level);
  // The version of the character's save data, from 1 to newestVersion.
  static constexpr int newestVersion = 2;
  static int GetVersion(const std::string& id);
  static void SetVersion(const std::string& id, int version);
  static int GetGearScore(const std::string& id);
  static void SetGearScore(float gearScore, const std::string& id);

  // "Anna" and "anna" count as the same name.
  static bool CharWithNameExists(std::string_view name);
  // Returns the id of the new character, which isn't selected yet. Select it in the same frame.
  // Both changes are then saved together, so a killed process can't leave only one of them.
  static std::string CreateChar(Class characterClass, std::string_view name);
  // Deletes the character with all its data. If it was selected, the first of the others becomes
  // selected.
  static void DeleteChar(const std::string& id);
  static void SelectChar(const std::string& id);
  static void OverwriteCharacterIds(const std::vector<std::string>& ids);

  static inline engine::Event<const std::string&, Class> FirstCharacterCreatedEvent;
  static inline engine::Event<> CharacterChangedEvent;

 private:
  static std::string GetNewId();
};

// Deletes all data that is saved for this character, except for its name, level and class.
void DeleteAllDataOf(const std::string& id);

}  // namespace game
