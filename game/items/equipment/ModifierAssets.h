// What rolls the bonuses of equipment: assets for single ones, and groups from which an item draws
// several. With a generator, the same seed gives the same bonuses; null stands for the engine's
// chance.
#pragma once

#include <vector>

#include "game/foundation/DataAssetWithId.h"
#include "game/foundation/collections/WeightedRandom.h"
#include "game/items/equipment/RandomStatModifier.h"

namespace game {

// Saved items name it by its id.
class EquipmentStatModifierAsset : public DataAssetWithId {
 public:
  const engine::Ref<FixedStatName>& StatName() const { return statName; }
  game::ModifierType ModifierType() const { return modifierType; }
  float MinValue() const { return minValue; }
  float MaxValue() const { return maxValue; }

  // Low rolls come more often than high ones.
  RandomStatModifier GetStatModifier(engine::SeededRandom* random = nullptr) const;
  RandomStatModifier GetStatModifier(int percent) const;

  static void Describe(engine::Description<EquipmentStatModifierAsset>& d);

 private:
  engine::Ref<FixedStatName> statName;
  game::ModifierType modifierType = game::ModifierType::Flat;
  float minValue = 0;
  float maxValue = 0;
};

class IEquipmentModifierAssetsGroup : public engine::Asset {
 public:
  using Modifiers = std::vector<RandomStatModifier>;

  virtual RandomStatModifier GetRandomStatModifier(engine::SeededRandom* random) const = 0;
  // Fills the list up to so many, as far as the group can.
  virtual void GetRandomModifiers(int requestedAmount, Modifiers& buffer,
                                  engine::SeededRandom* random) const = 0;
};

// Some are likelier than others, and one item gets each only so often.
class WeightableEquipmentModifierAssetsGroup : public IEquipmentModifierAssetsGroup {
 public:
  struct ModifierAssetWeightable {
    float weight = 1;
    engine::Ref<EquipmentStatModifierAsset> element;
    int maxTimes = 100;

    float Weight() const { return weight; }
    static void Describe(engine::Description<ModifierAssetWeightable>& d);
  };

  RandomStatModifier GetRandomStatModifier(engine::SeededRandom* random) const override;
  // Empties the list first.
  void GetRandomModifiers(int requestedAmount, Modifiers& buffer,
                          engine::SeededRandom* random) const override;

  static void Describe(engine::Description<WeightableEquipmentModifierAssetsGroup>& d);

 private:
  // For a single one, and for those of a new item.
  std::vector<Weightable<engine::Ref<EquipmentStatModifierAsset>>> possibleStatModifiers;
  std::vector<ModifierAssetWeightable> weightables;
};

}  // namespace game
