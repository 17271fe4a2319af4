// Bonuses that are added to equipment later, and rolled again as often as one likes. What comes out
// is settled by the item and the number of rolls.
#pragma once

#include "game/foundation/collections/SerializablePair.h"
#include "game/items/equipment/EquipmentItem.h"

namespace game {

struct Refinement {
  int Times = 1;  // rolled
  RandomStatModifier Modifier;
};

// No item comes with them yet.
class Refinements : public IItemComponent, public IDescriptable, public IGiveStats {
 public:
  static constexpr int maxRefinements = 4;

  Refinements(const EquipmentItem& item, int seed) : equipmentItem(&item), equipmentSeed(seed) {}

  int RefinementsCount() const { return static_cast<int>(refinements.size()); }
  bool CanAddNewRefinement() const { return RefinementsCount() < maxRefinements; }
  bool HasRefinement(int index) const { return index >= 0 && index < RefinementsCount(); }
  bool RefinementCanBeReplaced(int index) const { return HasRefinement(index); }
  // Only the next one.
  bool RefinementCanBeAdded(int index) const {
    return index == RefinementsCount() && CanAddNewRefinement();
  }

  bool AddNewRefinement(RandomStatModifier modifier);
  bool ReplaceRefinement(int index, RandomStatModifier modifier);
  // Of the next roll there.
  int GetSeedForRefinement(int index) const;

  // An empty one where there is none.
  VisualStatModifier GetStatModifier(int index) const;
  std::vector<StatModifier> GetStatModifiers() const override;
  std::string GetDescription() const override;

  engine::Event<> ChangedEvent;

 private:
  engine::Ref<const EquipmentItem> equipmentItem;
  std::vector<Refinement> refinements;
  int equipmentSeed;
};

// Says which bonuses each kind of equipment can get.
class Refiner : public engine::Asset {
 public:
  bool CanBeRefined(const EquipmentItem& item) const { return GetModifiersFor(item) != nullptr; }
  // False, and nothing changed, for an item that can't have another one.
  bool Refine(EquipmentItem& item) const;
  bool Reroll(EquipmentItem& item, int refinementIndex) const;

  static void Describe(engine::Description<Refiner>& d);

 private:
  const IEquipmentModifierAssetsGroup* GetModifiersFor(const EquipmentItem& item) const;
  RandomStatModifier Roll(const EquipmentItem& item, int index) const;

  SerializablePairs<engine::Ref<EquipmentType>, engine::Ref<IEquipmentModifierAssetsGroup>>
      refinementPairs;
};

}  // namespace game
