// The stats that items can have, and modifiers with a fixed value, such as those of gems, cards and
// unique equipment.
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

// A stat that items can have, with the rules for its growth. Each stat has one such asset, in
// content/items/stats/. The asset converts to the StatName.
class FixedStatName : public engine::Asset {
 public:
  operator StatName() const { return statName; }
  game::StatValueType StatValueType() const { return statValueType; }
  int DecimalPlaces() const { return decimalPlaces; }
  // Whether flat values of this stat grow with the item's level, and with its enchantment.
  bool Levelable() const { return levelable; }
  bool Enchantable() const { return enchantable; }
  // The gear score of one point of this stat, on equipment of this level.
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
  // Only changes the colour in which the modifier is shown.
  bool increased = false;

  operator StatModifier() const;
  FixedStatModifier operator*(float factor) const;
  std::string ToString() const;
  std::string ToString(const engine::Color& globalColor, const engine::Color& valueColor) const;

  static void Describe(engine::Description<FixedStatModifier>& d);
};

}  // namespace game
