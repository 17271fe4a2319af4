#pragma once

#include <array>
#include <optional>
#include <vector>

#include "game/characters/stats/StatDefaultValues.h"
#include "game/characters/stats/StatModifier.h"
#include "game/foundation/IChangeCallbackReceiver.h"

namespace game {

// A number that describes a character, such as its defense. Modifiers change the base value, and
// the result is kept within a range. The value is computed when it is read, or immediately if
// ValueChanged has listeners.
class Stat : public engine::Tracked, public IChangeCallbackReceiver {
 public:
  explicit Stat(game::StatName name, StatDefaultValues values = {});
  Stat(game::StatName name, float base, float min = StatDefaultValues::lowest,
       float max = StatDefaultValues::highest)
      : Stat(name, StatDefaultValues{base, min, max}) {}
  Stat(const Stat&) = delete;
  Stat& operator=(const Stat&) = delete;

  // clamp((base + flat) × (1 + percent / 100) × each (1 + multiplier / 100)). If there are
  // OverrideBase modifiers, their mean replaces the base.
  float Value() const;
  operator float() const { return Value(); }
  game::StatName StatName() const { return statName; }

  void SetBaseValue(float base);
  // Both functions ignore modifiers of other stats. RemoveModifier removes one modifier that is
  // equal to the given one.
  void AddModifier(const StatModifier& modifier);
  void RemoveModifier(const StatModifier& modifier);

  engine::Event<float> ValueChanged;

 private:
  // The values of all modifiers of one type. Empty until the first modifier of this type is added.
  // After that, RemoveModifier always raises ChangedEvent, even if it finds nothing to remove.
  using List = std::optional<std::vector<float>>;

  List* ListOf(ModifierType type);
  void SetDirty();
  float CalculateValue() const;

  game::StatName statName;
  StatDefaultValues values;
  List overriders;
  List flats;
  List percents;
  List multipliers;
  mutable float value = 0;
  mutable bool dirty = true;
};

}  // namespace game
