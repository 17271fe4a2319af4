// How modifiers of stats read in descriptions, and what they are worth when items are compared.
#pragma once

#include <string>
#include <vector>

#include "engine/object/Color.h"
#include "game/characters/stats/StatModifier.h"
#include "game/characters/stats/StatName.h"

namespace game {

enum class EquipmentTypeEnum : int;

// One line of a list of statistics.
struct VisualStatModifier {
  StatName statName = StatName::Undefined;
  float value = 0;
  engine::Color valueColor;

  std::string ToString() const;
};

// "+1 200 Health". The value shines when it is near the best of its range, or was improved.
engine::Color GetValueColor(const StatModifier& modifier);
engine::Color GetValueColor(const StatModifier& modifier, bool highlightMax);
std::string GetValueString(const StatModifier& modifier);
std::string ToString(const StatModifier& modifier, bool showIcon = false, bool highlightMax = false,
                     bool paint = true);
VisualStatModifier GetVisualStatModifier(const StatModifier& modifier);

// Lines that translations may word as they like: the pattern is found by the name, kind and sign.
struct StatLine {
  StatName name = StatName::Undefined;
  float value = 0;
  game::ModifierType kind = game::ModifierType::Flat;
};
extern const engine::Color NormalModColor;
extern const engine::Color NormalValueColor;
std::string GetValueText(const StatLine& line);
std::string GenerateLocalizationKey(const StatLine& line);
std::string ToString(const StatLine& line, bool showIcon = true, bool color = true,
                     const engine::Color& globalColor = NormalModColor,
                     const engine::Color& valueColor = NormalValueColor);

// Some modifiers have a sentence of their own. False when this one hasn't.
bool CustomToString(const StatLine& line, std::string& text);

float GetScore(const StatModifier& modifier);
// Of all together, without the fraction.
int GetScore(const std::vector<StatModifier>& modifiers);
// In the order of the lists that players see, from its end.
void Sort(std::vector<StatModifier>& modifiers);

// On a piece of equipment of this level. Weapons and the torso make more of what improves them.
float GetBaseGearScore(const StatLine& line, EquipmentTypeEnum equipment);
float GetGearScore(const StatLine& line, EquipmentTypeEnum equipment, int level);

}  // namespace game
