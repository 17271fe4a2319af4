/*
 * Builds, scales and compares single stat changes. Rolled sets up a range and lets RollValue pick
 * the value inside it; RollValue and MultiplyBy change the modifier itself, while the operators *
 * and / return a changed copy. Scaling treats the value and both ends of the range alike, so a
 * roll keeps its position in its range.
 */
#include "game/characters/stats/StatModifier.h"

#include <cmath>

#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "game/characters/stats/StatName.h"

namespace game {

bool IsLevelable(ModifierType type) { return type == ModifierType::Flat; }
bool IsEnchantable(ModifierType type) { return type == ModifierType::Flat; }

int GetOrder(ModifierType type) {
  switch (type) {
    case ModifierType::Multiplier:
      return 100;
    case ModifierType::Percent:
      return 200;
    case ModifierType::Flat:
      return 300;
    case ModifierType::ItemPercent:
      return 400;
    default:
      return 999;
  }
}

StatModifier::StatModifier() : name(StatName::Undefined) {}

StatModifier StatModifier::Rolled(StatName stat, float min, float max, game::ModifierType type) {
  StatModifier modifier(stat, min, min, max, type);
  modifier.RollValue();
  return modifier;
}

void StatModifier::RollValue() {
  float rolled = engine::SharedRandom().Range(MinValue, MaxValue);
  // Rounds to whole hundredths in double. In the default rounding mode halves go to the even
  // neighbor: 0.125 gives 12.5, then 12, then 0.12.
  Value = static_cast<float>(std::nearbyint(static_cast<double>(rolled) * 100) / 100);
}

void StatModifier::MultiplyBy(float factor) {
  Value *= factor;
  MinValue *= factor;
  MaxValue *= factor;
}

StatModifier StatModifier::operator*(float factor) const {
  StatModifier copy = *this;
  copy.MultiplyBy(factor);
  return copy;
}

StatModifier StatModifier::operator/(float divider) const {
  StatModifier copy = *this;
  copy.Value /= divider;
  copy.MinValue /= divider;
  copy.MaxValue /= divider;
  return copy;
}

int StatModifier::GetPersent() const {
  // Equal ends would divide by zero below. Otherwise the cast drops the fraction: 17.59 in a range
  // from 10 to 20 gives 75.
  if (MinValue == MaxValue) return 100;
  return static_cast<int>((Value - MinValue) / (MaxValue - MinValue) * 100);
}

bool StatModifier::operator==(const StatModifier& other) const {
  // NaN never equals itself, so without the second test a modifier with that value could not be
  // matched for removal. The range and the increased mark don't count.
  bool sameValue = Value == other.Value || (std::isnan(Value) && std::isnan(other.Value));
  return name == other.name && sameValue && ModifierType == other.ModifierType;
}

void StatModifier::Describe(engine::Description<StatModifier>& description) {
  description.Field("name", &StatModifier::name)
      .Field("Value", &StatModifier::Value)
      .Field("ModifierType", &StatModifier::ModifierType)
      .Field("MinValue", &StatModifier::MinValue)
      .Field("MaxValue", &StatModifier::MaxValue);
}

}  // namespace game
