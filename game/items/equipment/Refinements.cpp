/*
 * Rolls extra modifiers for existing equipment and keeps them in the item's Refinements component.
 * Refiner first checks that the type of equipment has a group of modifiers and that the component
 * can take the change, then rolls from a seed and stores the result. The seed must be read before
 * storing, because storing raises the number of rolls that is part of it. So a reroll uses a new
 * seed, while the same item in the same state repeats its roll.
 */
#include "game/items/equipment/Refinements.h"

#include "engine/content/Describe.h"
#include "engine/object/Log.h"
#include "game/characters/stats/StatName.h"
#include "game/characters/stats/StatTexts.h"
#include "game/core/Seeds.h"

namespace game {

ENGINE_CLASS(Refiner);

bool Refinements::AddNewRefinement(RandomStatModifier modifier) {
  if (!CanAddNewRefinement()) return false;
  // Expects a modifier without a level factor, since SetLevel would multiply a second one into it.
  // The parameter is a copy, so the caller's modifier stays unchanged.
  modifier.SetLevel(equipmentItem->Lvl());
  refinements.push_back({1, std::move(modifier)});
  ChangedEvent();
  return true;
}

bool Refinements::ReplaceRefinement(int index, RandomStatModifier modifier) {
  if (!HasRefinement(index)) return false;
  modifier.SetLevel(equipmentItem->Lvl());
  Refinement& replaced = refinements[static_cast<std::size_t>(index)];
  // Carry the number of rolls over from the old refinement. If it began at 1 again, later rerolls
  // would repeat earlier seeds.
  replaced = {replaced.Times + 1, std::move(modifier)};
  ChangedEvent();
  return true;
}

// An index without a refinement counts as 0 rolls. If equipmentSeed is 5, the number of the item
// 10, the index 1 and the rolls 2, the seed is 5 + 10 * 666 + 2 = 6667. After one more roll it is
// 6668.
int Refinements::GetSeedForRefinement(int index) const {
  const int times = HasRefinement(index) ? refinements[static_cast<std::size_t>(index)].Times : 0;
  // Use unsigned numbers, for which an overflow is allowed: the result wraps around.
  const auto ofItem = static_cast<std::uint32_t>(Seeds::SeedOf(equipmentItem->ItemAsset().Id()));
  const auto seed = static_cast<int>(static_cast<std::uint32_t>(equipmentSeed) +
                                     ofItem * static_cast<std::uint32_t>(index * 333 + 333) +
                                     static_cast<std::uint32_t>(times));
  // Log the parts of the seed, so that a roll can be repeated.
  engine::LogInfo("Base seed: " + std::to_string(equipmentSeed));
  engine::LogInfo("Times: " + std::to_string(times));
  engine::LogInfo("Seed " + std::to_string(seed));
  return seed;
}

VisualStatModifier Refinements::GetStatModifier(int index) const {
  if (!HasRefinement(index)) return {};
  return refinements[static_cast<std::size_t>(index)].Modifier.ToVisualStatModifier();
}

// Passes on only the final value, without the range that the modifier's own conversion to
// StatModifier would include.
std::vector<StatModifier> Refinements::GetStatModifiers() const {
  std::vector<StatModifier> modifiers;
  for (const Refinement& each : refinements) {
    modifiers.emplace_back(each.Modifier.StatName(), each.Modifier.Value(),
                           each.Modifier.ModifierType());
  }
  return modifiers;
}

std::string Refinements::GetDescription() const {
  std::string lines;
  for (const StatModifier& each : GetStatModifiers()) {
    lines +=
        (lines.empty() ? "" : "\n") + ToString(StatLine{each.name, each.Value, each.ModifierType});
  }
  // Begins with a line break to separate the block from the text before it. Without refinements
  // there is neither a break nor a tag.
  return lines.empty() ? "" : "\n<color=white>" + lines + "</color>";
}

void Refiner::Describe(engine::Description<Refiner>& d) {
  d.Field("refinementPairs", &Refiner::refinementPairs);
}

const IEquipmentModifierAssetsGroup* Refiner::GetModifiersFor(const EquipmentItem& item) const {
  for (const auto& [type, modifiers] : refinementPairs) {
    // Compares addresses, so the pair must refer to the same type object as the item. The first
    // match counts, even if later pairs have the same type.
    if (type.Get() == &item.EquipmentType()) return modifiers.Get();
  }
  return nullptr;
}

// Dereferences the component and the group without a check. Refine and Reroll make sure of both
// before they call it.
RandomStatModifier Refiner::Roll(const EquipmentItem& item, int index) const {
  engine::SeededRandom random(item.GetComponent<Refinements>()->GetSeedForRefinement(index));
  return GetModifiersFor(item)->GetRandomStatModifier(&random);
}

bool Refiner::Refine(EquipmentItem& item) const {
  auto* refinements = item.GetComponent<Refinements>();
  if (!CanBeRefined(item) || !refinements || !refinements->CanAddNewRefinement()) return false;
  // The index is one past the last refinement, where the new one will be stored. Its seed
  // therefore contains 0 rolls.
  return refinements->AddNewRefinement(Roll(item, refinements->RefinementsCount()));
}

bool Refiner::Reroll(EquipmentItem& item, int refinementIndex) const {
  auto* refinements = item.GetComponent<Refinements>();
  if (!CanBeRefined(item) || !refinements || !refinements->HasRefinement(refinementIndex)) {
    return false;
  }
  return refinements->ReplaceRefinement(refinementIndex, Roll(item, refinementIndex));
}

}  // namespace game
