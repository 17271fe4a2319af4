#pragma once

#include <array>
#include <optional>
#include <vector>

#include "game/characters/stats/StatDefaultValues.h"
#include "game/characters/stats/StatModifier.h"
#include "game/foundation/IChangeCallbackReceiver.h"

namespace game {

// A number that describes a fighter: a base that modifiers change, kept within a range. Computed
// when it is read, or at once when somebody follows its value.
class Stat : public engine::Tracked, public IChangeCallbackReceiver {
 public:
  explicit Stat(game::StatName name, StatDefaultValues values = {});
  Stat(game::StatName name, float base, float min = StatDefaultValues::lowest,
       float max = StatDefaultValues::highest)
      : Stat(name, StatDefaultValues{base, min, max}) {}
  Stat(const Stat&) = delete;
  Stat& operator=(const Stat&) = delete;

  // clamp((base + flat) × (1 + percent / 100) × each (1 + multiplier / 100)); the mean of all
  // OverrideBase modifiers takes the place of the base.
  float Value() const;
  operator float() const { return Value(); }
  game::StatName StatName() const { return statName; }

  void SetBaseValue(float base);
  // Modifiers of other stats are ignored. Removing takes away one equal modifier.
  void AddModifier(const StatModifier& modifier);
  void RemoveModifier(const StatModifier& modifier);

  engine::Event<float> ValueChanged;

 private:
  // Stays when its last modifier is gone: from then on removals count as changes.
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
