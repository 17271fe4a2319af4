/*
 * Connects a type of equipment to its content fields and translates its name through the stored
 * key.
 */
#include "game/characters/classes/EquipmentType.h"

#include "engine/content/Describe.h"
#include "game/characters/classes/CharacterClass.h"
#include "game/core/Localization.h"

namespace game {

ENGINE_CLASS(EquipmentType);

// The prefix game:: is needed: without it, the compiler would find only this member, which takes
// no argument.
std::string EquipmentType::Localize() const { return game::Localize(localizationKey); }

void EquipmentType::Describe(engine::Description<EquipmentType>& description) {
  description.Field("localizationKey", &EquipmentType::localizationKey)
      .NamesText()
      .Field("type", &EquipmentType::type)
      .Field("characterClass", &EquipmentType::characterClass)
      .Field("runable", &EquipmentType::runable)
      .Field("slotTypes", &EquipmentType::slotTypes);
}

}  // namespace game
