/*
 * Rolls random modifiers for equipment in two stages: a group picks assets by weight, then each
 * picked asset rolls a percentage and wraps it in a RandomStatModifier. The same random source
 * runs through both stages. So the number and the order of the draws decide what a seed gives, and
 * a draw that is added, removed or moved can change the result for existing seeds.
 */
#include "game/items/equipment/ModifierAssets.h"

#include "engine/content/Describe.h"
#include "game/foundation/RandomRange.h"

namespace game {

ENGINE_CLASS(EquipmentStatModifierAsset);
ENGINE_CLASS(WeightableEquipmentModifierAssetsGroup);

namespace {

// Ranges for the rolls, in percent: the lowest roll, the end and the weight of each range. A range
// doesn't include its end, so 10, 20 and so on are never rolled.
constexpr IntRange percentRanges[] = {{0, 10, 60},  {11, 20, 55}, {21, 30, 50}, {31, 40, 45},
                                      {41, 50, 40}, {51, 60, 35}, {61, 70, 30}, {71, 80, 25},
                                      {81, 90, 20}, {91, 100, 15}};

}  // namespace

RandomStatModifier EquipmentStatModifierAsset::GetStatModifier(engine::SeededRandom* random) const {
  return GetStatModifier(random ? RandomRange::Range(*random, percentRanges)
                                : RandomRange::Range(percentRanges));
}

// Hands over the range and the percentage separately: RandomStatModifier calculates the value from
// them and limits the percentage. The id goes along because it is what an item saves to find this
// asset again.
RandomStatModifier EquipmentStatModifierAsset::GetStatModifier(int percent) const {
  return {Id(), statName, minValue, maxValue, modifierType, percent};
}

void EquipmentStatModifierAsset::Describe(engine::Description<EquipmentStatModifierAsset>& d) {
  d.Base<DataAssetWithId>()
      .Needed("statName", &EquipmentStatModifierAsset::statName)
      .Field("modifierType", &EquipmentStatModifierAsset::modifierType)
      .Field("minValue", &EquipmentStatModifierAsset::minValue)
      .Field("maxValue", &EquipmentStatModifierAsset::maxValue);
}

// Draws twice from "random": first to choose the asset, then for its roll.
RandomStatModifier WeightableEquipmentModifierAssetsGroup::GetRandomStatModifier(
    engine::SeededRandom* random) const {
  return ChooseElement(possibleStatModifiers, random)->GetStatModifier(random);
}

void WeightableEquipmentModifierAssetsGroup::GetRandomModifiers(
    int requestedAmount, Modifiers& buffer, engine::SeededRandom* random) const {
  // Points into weightables, which this const function doesn't change, so the pointers stay valid
  // while candidates are erased. A pick doesn't lower the weight of an entry.
  struct Candidate {
    const ModifierAssetWeightable* entry;
    int timesPicked = 0;
    float Weight() const { return entry->weight; }
  };
  buffer.clear();
  std::vector<Candidate> candidates;
  for (const auto& entry : weightables) candidates.push_back({&entry});
  // Pick all modifiers before rolling the value of the first one. Otherwise the same seed would
  // give another item than in earlier versions of the game.
  std::vector<const ModifierAssetWeightable*> picks;
  // Ends early when all entries are used up: a request for 5 from a single entry with a maxTimes
  // of 2 gives 2 modifiers. A request for 0 or less leaves the buffer empty.
  while (std::ssize(picks) < requestedAmount && !candidates.empty()) {
    Candidate* picked = Choose(candidates, random);
    ++picked->timesPicked;
    // Store the entry before the erasure below, after which "picked" may point to another
    // candidate or past the end.
    picks.push_back(picked->entry);
    std::erase_if(candidates,
                  [](const Candidate& each) { return each.timesPicked >= each.entry->maxTimes; });
  }
  for (const auto* pick : picks) buffer.push_back(pick->element->GetStatModifier(random));
}

void WeightableEquipmentModifierAssetsGroup::ModifierAssetWeightable::Describe(
    engine::Description<ModifierAssetWeightable>& d) {
  d.Field("weight", &ModifierAssetWeightable::weight)
      .Needed("element", &ModifierAssetWeightable::element)
      .Field("maxTimes", &ModifierAssetWeightable::maxTimes);
}

void WeightableEquipmentModifierAssetsGroup::Describe(
    engine::Description<WeightableEquipmentModifierAssetsGroup>& d) {
  d.Field("possibleStatModifiers", &WeightableEquipmentModifierAssetsGroup::possibleStatModifiers)
      .Field("weightables", &WeightableEquipmentModifierAssetsGroup::weightables);
}

}  // namespace game
