#include "game/items/ItemFiles.h"

#include "engine/content/Describe.h"
#include "game/characters/stats/Formulas.h"
#include "game/items/EquipmentType.h"

namespace game {

ENGINE_CLASS(ItemFiles);

void ItemFiles::Describe(engine::Description<ItemFiles>& description) {
  description.Field("LevelStatFormula", &ItemFiles::LevelStatFormula)
      .Field("RarityStatFormula", &ItemFiles::RarityStatFormula)
      .Field("EnchantmentStatFormula", &ItemFiles::EnchantmentStatFormula)
      .Field("EnemyHealthFormula", &ItemFiles::EnemyHealthFormula)
      .Field("EnemyDamageFormula", &ItemFiles::EnemyDamageFormula)
      .Field("EnemyDropQualityFormula", &ItemFiles::EnemyDropQualityFormula)
      .Field("EnemyCrystalDropFormula", &ItemFiles::EnemyCrystalDropFormula)
      .Field("EnemyGoldDropFormula", &ItemFiles::EnemyGoldDropFormula)
      .Field("legacyEquipmentTypes", &ItemFiles::legacyEquipmentTypes);
}

const EquipmentType& ItemFiles::GetEquipmentTypeAsset(EquipmentTypeEnum type) const {
  return *FindOrFirst(legacyEquipmentTypes, type);
}

}  // namespace game
