// Modifiers that are added to existing equipment. The player can reroll them any number of times.
// The result depends only on the item and on the number of rolls.
#pragma once

#include "game/foundation/collections/SerializablePair.h"
#include "game/items/equipment/EquipmentItem.h"
#include "game/items/equipment/IDescriptable.h"
#include "game/items/equipment/IGiveStats.h"

namespace game {

struct Refinement {
  int Times = 1;  // number of rolls so far
  RandomStatModifier Modifier;
};

// Holds the refinements of an item. Not in use yet: no item has this component.
class Refinements : public IItemComponent, public IDescriptable, public IGiveStats {
 public:
  static constexpr int maxRefinements = 4;

  Refinements(const EquipmentItem& item, int seed) : equipmentItem(&item), equipmentSeed(seed) {}

  int RefinementsCount() const { return static_cast<int>(refinements.size()); }
  bool CanAddNewRefinement() const { return RefinementsCount() < maxRefinements; }
  bool HasRefinement(int index) const { return index >= 0 && index < RefinementsCount(); }
  bool RefinementCanBeReplaced(int index) const { return HasRefinement(index); }
  // Refinements are added in order, so only the next index is possible.
  bool RefinementCanBeAdded(int index) const {
    return index == RefinementsCount() && CanAddNewRefinement();
  }

  bool AddNewRefinement(RandomStatModifier modifier);
  bool ReplaceRefinement(int index, RandomStatModifier modifier);
  // Returns the seed for the next roll at this index.
  int GetSeedForRefinement(int index) const;

  // Returns an empty modifier when there is no refinement at this index.
  VisualStatModifier GetStatModifier(int index) const;
  std::vector<StatModifier> GetStatModifiers() const override;
  std::string GetDescription() const override;

  engine::Event<> ChangedEvent;

 private:
  engine::Ref<const EquipmentItem> equipmentItem;
  std::vector<Refinement> refinements;
  int equipmentSeed;
};

// Rolls refinements. The modifiers that each type of equipment can get are set in the JSON.
class Refiner : public engine::Asset {
 public:
  bool CanBeRefined(const EquipmentItem& item) const { return GetModifiersFor(item) != nullptr; }
  // Both functions return false and change nothing if the item can't be refined or has no such
  // refinement.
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
