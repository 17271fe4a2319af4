/*
 * Registers two asset types for content. EquipmentTypes takes its description from its group base,
 * while EquipmentSubtype pairs an enum value with a localization key, which ToString looks up anew
 * on each call.
 */
#include "game/characters/deprecated/EquipmentGroups.h"

#include "engine/content/Describe.h"
#include "game/core/Localization.h"

namespace game {

ENGINE_CLASS(EquipmentTypes);
ENGINE_CLASS(EquipmentSubtype);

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
