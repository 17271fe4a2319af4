/*
 * Combines a base value with modifiers and caches the result. Changes go through SetDirty, which
 * marks the cache as stale and informs the listeners. Modifiers are stored as bare numbers in one
 * list per type, so removal finds them by type and value, not by where they came from.
 */
#include "game/characters/stats/Stat.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace game {

Stat::Stat(game::StatName name, StatDefaultValues start) : statName(name), values(start) {}

float Stat::Value() const {
  if (dirty) {
    value = CalculateValue();
    dirty = false;
  }
  return value;
}

float Stat::CalculateValue() const {
  auto sum = [](const List& list) {
    return list ? std::accumulate(list->begin(), list->end(), 0.0f) : 0.0f;
  };
  float base = values.baseValue;
  if (overriders && !overriders->empty()) {
    base = sum(overriders) / static_cast<float>(overriders->size());
  }
  float multiplier = 1;
  if (multipliers) {
    for (float each : *multipliers) multiplier *= 1 + each / 100;
  }
  // Percents add up, while multipliers compound: base 100, flat 20, percents 30 and 20,
  // multipliers 10 and 10 give 120 × 1.5 × 1.21 = 217.8.
  float result = multiplier * ((base + sum(flats)) * (1 + sum(percents) / 100));
  if (result < values.minValue) return values.minValue;
  if (result > values.maxValue) return values.maxValue;
  return result;
}

void Stat::SetBaseValue(float base) {
  values.baseValue = base;
  SetDirty();
}

Stat::List* Stat::ListOf(ModifierType type) {
  switch (type) {
    case ModifierType::Flat:
      return &flats;
    case ModifierType::Percent:
      return &percents;
    case ModifierType::Multiplier:
      return &multipliers;
    case ModifierType::OverrideBase:
      return &overriders;
    default:
      return nullptr;
  }
}

void Stat::AddModifier(const StatModifier& modifier) {
  List* list = ListOf(modifier.ModifierType);
  if (modifier.name != statName || !list) return;
  if (!*list) list->emplace();
  (*list)->push_back(modifier.Value);
  SetDirty();
}

void Stat::RemoveModifier(const StatModifier& modifier) {
  List* list = ListOf(modifier.ModifierType);
  if (modifier.name != statName || !list || !*list) return;
  auto& all = **list;
  // NaN doesn't equal itself, so it needs a test of its own to be found.
  auto equal = std::find_if(all.rbegin(), all.rend(), [wanted = modifier.Value](float each) {
    return each == wanted || (std::isnan(each) && std::isnan(wanted));
  });
  // The base of the next reverse iterator is the forward iterator to the element found.
  if (equal != all.rend()) all.erase(std::next(equal).base());
  SetDirty();
}

void Stat::SetDirty() {
  // Set this first, or Value would pass the old result to the listeners.
  dirty = true;
  if (ValueChanged.HasListeners()) ValueChanged(Value());
  ChangedEvent();
}

}  // namespace game
