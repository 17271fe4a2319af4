#pragma once

#include <string>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/content/Enum.h"
#include "engine/object/Ref.h"
#include "game/foundation/EnumInspector.h"

namespace game {

class CharacterClass;

// Saved items hold the numbers of all of these.
ENGINE_ENUM(EquipmentTypeEnum, int, Undefined = -1, Helmet, Torso, Pants, Gauntlets, Pauldrons,
            Boots, Staff, Orb, Sword, Shield, Bow, Quiver, Artifact, Dagger, MainDagger,
            OffHandDagger, ArtifactSkill);
ENGINE_ENUM(EquipmentSlotTypeEnum, int, MainHand, OffHand, Head = 100, Torso, Legs, Hands,
            Shoulders, Feet, Neck = 200, Artifact0, Artifact1);
// By which rules the stats of an item were made.
ENGINE_ENUM(EquipmentVersion, int, V3_Legacy, V4);

// A kind of thing that can be worn, and where.
class EquipmentType : public engine::Asset {
 public:
  operator EquipmentTypeEnum() const { return type; }
  const engine::Ref<game::CharacterClass>& CharacterClass() const { return characterClass; }
  // Whether such items get sockets for runes.
  bool Runable() const { return runable; }
  const std::vector<EquipmentSlotTypeEnum>& SlotTypes() const { return slotTypes; }
  // The key of its name, and the name itself.
  const std::string& ToString() const { return localizationKey; }
  std::string Localize() const;

  static void Describe(engine::Description<EquipmentType>& description);

 private:
  std::string localizationKey;
  EquipmentTypeEnum type = EquipmentTypeEnum::Undefined;
  engine::Ref<game::CharacterClass> characterClass;
  bool runable = false;
  std::vector<EquipmentSlotTypeEnum> slotTypes;
};

// Marks an object, such as a slot of a window, as one for this kind of equipment.
using ArmorTypeInspector = EnumInspector<EquipmentTypeEnum>;

}  // namespace game
