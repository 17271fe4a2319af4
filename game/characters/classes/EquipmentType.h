#pragma once

#include <string>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/content/Enum.h"
#include "engine/object/Ref.h"

namespace game {

class CharacterClass;

// Save files contain the numbers of these enumerations, so never change them.
ENGINE_ENUM(EquipmentTypeEnum, int, Undefined = -1, Helmet, Torso, Pants, Gauntlets, Pauldrons,
            Boots, Staff, Orb, Sword, Shield, Bow, Quiver, Artifact, Dagger, MainDagger,
            OffHandDagger, ArtifactSkill);
ENGINE_ENUM(EquipmentSlotTypeEnum, int, MainHand, OffHand, Head = 100, Torso, Legs, Hands,
            Shoulders, Feet, Neck = 200, Artifact0, Artifact1);
// The version of the rules by which the stats of an item were computed.
ENGINE_ENUM(EquipmentVersion, int, V3_Legacy, V4);

// A type of equipment, such as helmets, and the slots into which it fits.
class EquipmentType : public engine::Asset {
 public:
  operator EquipmentTypeEnum() const { return type; }
  const engine::Ref<game::CharacterClass>& CharacterClass() const { return characterClass; }
  // Whether items of this type have sockets for runes.
  bool Runable() const { return runable; }
  const std::vector<EquipmentSlotTypeEnum>& SlotTypes() const { return slotTypes; }
  // ToString returns the localization key of the name. Localize returns the name in the player's
  // language.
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

}  // namespace game
