// Stats as items carry them, and bonuses with a fixed value: those of gems, cards and unique gear.
#pragma once

#include <string>

#include "engine/content/Asset.h"
#include "engine/content/Enum.h"
#include "engine/object/Ref.h"
#include "game/characters/stats/StatModifier.h"
#include "game/characters/stats/StatTexts.h"

namespace game {

template <class Input>
class Formula;

ENGINE_ENUM(StatValueType, int, Float, Int, Vector2);

// There is one for each stat that items can carry. It can be used like the stat itself.
class FixedStatName : public engine::Asset {
 public:
  operator StatName() const { return statName; }
  game::StatValueType StatValueType() const { return statValueType; }
  int DecimalPlaces() const { return decimalPlaces; }
  // Whether flat values of it grow with the item's level, and with its enchantment.
  bool Levelable() const { return levelable; }
  bool Enchantable() const { return enchantable; }
  // What one point is worth on equipment of this level.
  float GetScore(int equipmentLevel) const;

  static void Describe(engine::Description<FixedStatName>& d);

 private:
  StatName statName = StatName::Undefined;
  game::StatValueType statValueType = game::StatValueType::Float;
  bool levelable = false;
  bool enchantable = true;
  engine::Ref<Formula<int>> scoreLevelGrowthFormula;
  int decimalPlaces = 0;
};

struct FixedStatModifier {
  engine::Ref<FixedStatName> statName;
  float value = 0;
  game::ModifierType modifierType = game::ModifierType::Flat;
  // Shown in another colour.
  bool increased = false;

  operator StatModifier() const;
  FixedStatModifier operator*(float factor) const;
  std::string ToString() const;
  std::string ToString(const engine::Color& globalColor, const engine::Color& valueColor) const;

  static void Describe(engine::Description<FixedStatModifier>& d);
};

}  // namespace game
