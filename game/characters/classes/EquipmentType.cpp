#include "game/characters/classes/EquipmentType.h"

#include "engine/content/Describe.h"
#include "game/characters/classes/CharacterClass.h"
#include "game/core/Localization.h"

namespace game {

ENGINE_CLASS(EquipmentType);
ENGINE_CLASS(EquipmentTypes);
ENGINE_CLASS(EquipmentSubtype);
ENGINE_CLASS(ArmorTypeInspector);

std::string EquipmentType::Localize() const { return game::Localize(localizationKey); }

void EquipmentType::Describe(engine::Description<EquipmentType>& description) {
  description.Field("localizationKey", &EquipmentType::localizationKey)
      .NamesText()
      .Field("type", &EquipmentType::type)
      .Field("characterClass", &EquipmentType::characterClass)
      .Field("runable", &EquipmentType::runable)
      .Field("slotTypes", &EquipmentType::slotTypes);
}

void EquipmentTypes::Describe(engine::Description<EquipmentTypes>& description) {
  description.Base<Group<engine::Ref<EquipmentType>>>();
}

std::string EquipmentSubtype::ToString() const { return Localize(localizationKey); }

void EquipmentSubtype::Describe(engine::Description<EquipmentSubtype>& description) {
  description.Field("localizationKey", &EquipmentSubtype::localizationKey)
      .NamesText()
      .Field("value", &EquipmentSubtype::value);
}

}  // namespace game
