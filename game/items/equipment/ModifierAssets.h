// Assets that roll the modifiers of equipment: assets for single modifiers, and groups from which
// an item gets several. With a SeededRandom, the same seed gives the same modifiers. Without one,
// they use the engine's shared random numbers.
#pragma once

#include <vector>

#include "game/foundation/DataAssetWithId.h"
#include "game/foundation/collections/WeightedRandom.h"
#include "game/items/equipment/RandomStatModifier.h"

namespace game {

// Rolls modifiers for one stat from a range of values. Saved items refer to this asset by its id.
class EquipmentStatModifierAsset : public DataAssetWithId {
 public:
  const engine::Ref<FixedStatName>& StatName() const { return statName; }
  game::ModifierType ModifierType() const { return modifierType; }
  float MinValue() const { return minValue; }
  float MaxValue() const { return maxValue; }

  // Low rolls are more likely than high ones.
  RandomStatModifier GetStatModifier(engine::SeededRandom* random = nullptr) const;
  RandomStatModifier GetStatModifier(int percent) const;

  static void Describe(engine::Description<EquipmentStatModifierAsset>& d);

 private:
  engine::Ref<FixedStatName> statName;
  game::ModifierType modifierType = game::ModifierType::Flat;
  float minValue = 0;
  float maxValue = 0;
};

// A group of modifiers, from which items get random ones.
class IEquipmentModifierAssetsGroup : public engine::Asset {
 public:
  using Modifiers = std::vector<RandomStatModifier>;

  virtual RandomStatModifier GetRandomStatModifier(engine::SeededRandom* random) const = 0;
  // Fills "buffer" up to this number of modifiers, or with fewer if the group has no more.
  virtual void GetRandomModifiers(int requestedAmount, Modifiers& buffer,
                                  engine::SeededRandom* random) const = 0;
};

// Picks modifiers by their weight. An item gets each of them at most "maxTimes" times.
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
  // Empties "buffer" first.
  void GetRandomModifiers(int requestedAmount, Modifiers& buffer,
                          engine::SeededRandom* random) const override;

  static void Describe(engine::Description<WeightableEquipmentModifierAssetsGroup>& d);

 private:
  // The first list is for GetRandomStatModifier, the second one for GetRandomModifiers.
  std::vector<Weightable<engine::Ref<EquipmentStatModifierAsset>>> possibleStatModifiers;
  std::vector<ModifierAssetWeightable> weightables;
};

}  // namespace game
