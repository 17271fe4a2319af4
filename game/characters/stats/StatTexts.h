// Texts of stat modifiers for descriptions, and the scores by which items are compared.
#pragma once

#include <string>
#include <vector>

#include "engine/object/Color.h"
#include "game/characters/stats/StatModifier.h"
#include "game/characters/stats/StatName.h"

namespace game {

enum class EquipmentTypeEnum : int;

// One line in a list of stats.
struct VisualStatModifier {
  StatName statName = StatName::Undefined;
  float value = 0;
  engine::Color valueColor;

  std::string ToString() const;
};

// The text of a modifier, such as "+1 200 Health", and the color of its value. Values near the best
// of their range, and values that were improved, have colors of their own.
engine::Color GetValueColor(const StatModifier& modifier);
engine::Color GetValueColor(const StatModifier& modifier, bool highlightMax);
std::string GetValueString(const StatModifier& modifier);
std::string ToString(const StatModifier& modifier, bool showIcon = false, bool highlightMax = false,
                     bool paint = true);
VisualStatModifier GetVisualStatModifier(const StatModifier& modifier);

// One line of a description: a stat, its value and the type of the modifier. Each kind of line can
// have a translation of its own. Its localization key is made from the name, the type and the sign;
// see GenerateLocalizationKey.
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

// Most modifiers are described as "value name", a few by a sentence. Writes that sentence, or
// returns false if this modifier has none.
bool CustomToString(const StatLine& line, std::string& text);

float GetScore(const StatModifier& modifier);
// The sum of all scores, as a whole number.
int GetScore(const std::vector<StatModifier>& modifiers);
// Sorts by GetOrder(StatName), lowest first. So the stats at the top of StatTable.inc come last.
void Sort(std::vector<StatModifier>& modifiers);

// The score of a stat on a piece of equipment. GetBaseGearScore leaves out the level of that piece,
// GetGearScore includes it. Modifiers of type ItemPercent count more on the torso and on what the
// hands hold.
float GetBaseGearScore(const StatLine& line, EquipmentTypeEnum equipment);
float GetGearScore(const StatLine& line, EquipmentTypeEnum equipment, int level);

}  // namespace game
