#pragma once

#include "engine/object/Ref.h"
#include "game/core/Registry.h"
#include "game/foundation/Rarity.h"
#include "game/foundation/collections/SerializablePair.h"

namespace game {

template <class Input>
class Formula;
class EquipmentType;
enum class EquipmentTypeEnum : int;

// What all items have in common: so far, the curves by which they and their owners
// grow, and the kinds of equipment.
class ItemFiles : public Registry<ItemFiles> {
 public:
  engine::Ref<Formula<int>> LevelStatFormula;
  engine::Ref<Formula<Rarity>> RarityStatFormula;
  engine::Ref<Formula<int>> EnchantmentStatFormula;
  engine::Ref<Formula<int>> EnemyHealthFormula;
  engine::Ref<Formula<int>> EnemyDamageFormula;
  engine::Ref<Formula<float>> EnemyDropQualityFormula;
  engine::Ref<Formula<float>> EnemyCrystalDropFormula;
  engine::Ref<Formula<float>> EnemyGoldDropFormula;

  // The first of all for a kind that isn't listed.
  const EquipmentType& GetEquipmentTypeAsset(EquipmentTypeEnum type) const;

  static void Describe(engine::Description<ItemFiles>& description);

 private:
  SerializablePairs<EquipmentTypeEnum, engine::Ref<EquipmentType>> legacyEquipmentTypes;
};

}  // namespace game
