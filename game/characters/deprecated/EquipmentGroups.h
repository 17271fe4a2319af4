// Assets that group or divide the kinds of equipment. No content file (JSON) uses them at present.
#pragma once

#include <string>

#include "engine/content/Enum.h"
#include "engine/object/Ref.h"
#include "game/characters/classes/EquipmentType.h"
#include "game/foundation/collections/Group.h"

namespace game {

ENGINE_ENUM(EquipmentSubtypeEnum, int, None, Cloth, Leather, Mail);

// Several kinds of equipment, such as those that a rune fits.
class EquipmentTypes : public Group<engine::Ref<EquipmentType>> {
 public:
  static void Describe(engine::Description<EquipmentTypes>& description);
};

class EquipmentSubtype : public engine::Asset {
 public:
  operator EquipmentSubtypeEnum() const { return value; }
  std::string ToString() const;

  static void Describe(engine::Description<EquipmentSubtype>& description);

 private:
  std::string localizationKey;
  EquipmentSubtypeEnum value = EquipmentSubtypeEnum::None;
};

}  // namespace game
