#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/object/Event.h"
#include "game/foundation/Class.h"

namespace game {

// The player's characters: their order, which one is played, and what menus show of them. An id of
// eight digits stands behind the key of everything that belongs to one of them.
class CharacterDatabase {
 public:
  // In the order of their creation.
  static std::vector<std::string> CharacterIds();
  // Empty without characters.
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
  // How old what is kept for the character is: from 1 to the newest.
  static constexpr int newestVersion = 2;
  static int GetVersion(const std::string& id);
  static void SetVersion(const std::string& id, int version);
  static int GetGearScore(const std::string& id);
  static void SetGearScore(float gearScore, const std::string& id);

  // Upper and lower case don't matter.
  static bool CharWithNameExists(std::string_view name);
  // The new character's id. It isn't selected. Stored at the end of the frame, in one go with its
  // selection, so that no kill leaves half of that.
  static std::string CreateChar(Class characterClass, std::string_view name);
  // With everything that belongs to it. When it was the selected one, the first one left is.
  static void DeleteChar(const std::string& id);
  static void SelectChar(const std::string& id);
  static void OverwriteCharacterIds(const std::vector<std::string>& ids);

  static inline engine::Event<const std::string&, Class> FirstCharacterCreatedEvent;
  static inline engine::Event<> CharacterChangedEvent;

 private:
  static std::string GetNewId();
};

// Takes away everything that is kept under a character's id, apart from its name, level and class.
void DeleteAllDataOf(const std::string& id);

}  // namespace game
