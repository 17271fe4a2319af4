#pragma once

#include <string>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/object/Ref.h"
#include "game/foundation/Class.h"
#include "game/foundation/DataAssetWithId.h"

namespace game {

class EquipmentType;

// A class that players can choose for their hero, such as the mage.
class CharacterClass : public DataAssetWithId {
 public:
  const std::string& Name() const { return name; }
  Class Enum() const { return value; }
  operator Class() const { return value; }
  // Whether characters of this class may wear this type of equipment.
  bool CanUse(const EquipmentType& type) const;

  static void Describe(engine::Description<CharacterClass>& description);

 private:
  Class value = Class::None;
  std::string name;
  std::vector<engine::Ref<EquipmentType>> equipmentTypes;
};

// A list of classes, for example those that can use an item.
class CharacterClasses : public engine::Asset {
 public:
  const std::vector<engine::Ref<CharacterClass>>& Classes() const { return classes; }
  bool Contains(const CharacterClass& characterClass) const;
  bool Contains(Class characterClass) const;
  // The names of the classes in the player's language, in the order of the list.
  std::vector<std::string> GetLocalizedClasses() const;

  static void Describe(engine::Description<CharacterClasses>& description);

 private:
  std::vector<engine::Ref<CharacterClass>> classes;
};

}  // namespace game
