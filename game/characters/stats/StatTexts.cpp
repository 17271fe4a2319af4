/*
 * Turns stat modifiers into rich text and into scores for comparing items. There are two routes to
 * a text: a StatModifier is shown as value and name, colored by how good its roll is, while a
 * StatLine is put into a translated pattern found by a generated key. CustomToString supplies
 * whole sentences, and the StatModifier route asks it first. Scores come in two independent sets:
 * GetScore rates modifiers without regard to equipment, and GetGearScore rates a line on a certain
 * piece at a certain level.
 */
#include "game/characters/stats/StatTexts.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "game/characters/classes/EquipmentType.h"
#include "game/characters/stats/StatName.h"
#include "game/characters/stats/Stats.h"
#include "game/core/Localization.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/Texts.h"

namespace game {

using enum ModifierType;

namespace {

constexpr engine::Color Hex(int rgb) {
  // The shift binds tighter than the mask, so each channel is cut out before it is divided.
  // 0xC79232 gives 199, 146 and 50, each over 255. The top channel has no mask, so the number must
  // fit in 24 bits.
  return {static_cast<float>(rgb >> 16) / 255, static_cast<float>(rgb >> 8 & 255) / 255,
          static_cast<float>(rgb & 255) / 255};
}

constexpr engine::Color defaultColor = Hex(0xDAD9FF);
constexpr engine::Color orangeColor = Hex(0xC79232);
constexpr engine::Color blueColor = Hex(0x00C3FF);
constexpr engine::Color lightBlueColor = Hex(0x00FFF8);

constexpr std::array buffedEquipmentTypes = {
    EquipmentTypeEnum::Torso,        EquipmentTypeEnum::Staff,  EquipmentTypeEnum::Orb,
    EquipmentTypeEnum::Sword,        EquipmentTypeEnum::Shield, EquipmentTypeEnum::Bow,
    EquipmentTypeEnum::Quiver,       EquipmentTypeEnum::Dagger, EquipmentTypeEnum::MainDagger,
    EquipmentTypeEnum::OffHandDagger};

// A value counts as a good roll if it lies above this percentage of its range.
constexpr int goodRoll = 70;

bool IsGoodRoll(const StatModifier& modifier) {
  // GetPersent drops fractions, so the limit is effectively 71. In a range from 10 to 20, the
  // value 17 gives 70 and is not good, but 17.2 gives 72 and is.
  return modifier.MinValue == modifier.MaxValue || modifier.GetPersent() > goodRoll;
}

std::string Paint(const std::string& text, const engine::Color& color) {
  return "<color=#" + GetHex(color) + ">" + text + "</color>";
}

std::string WithIcon(StatName name, const std::string& text) {
  // Asks HasIconCode first, because GetIconCode would return the icon of Damage for a stat that
  // has none.
  return HasIconCode(name) ? GetIconCode(name) + " " + text : text;
}

// The fallback pattern for lines without a translation of their own. The caller fills in the name
// first and the value last.
std::string GetGeneralLocalization(const StatLine& line) {
  switch (line.kind) {
    case Multiplier:
      return "{name} " + Localize(line.value > 0 ? "Increased" : "Decreased") + " by {value}";
    case ItemPercent:
      return "{value} " + Localize("Increased") + " {name}";
    default:
      return "{value} {name}";
  }
}

}  // namespace

// Computed by a constexpr function, so both colors are ready before dynamic initialization starts
// in any file.
const engine::Color NormalModColor = Hex(0x8796CA);
const engine::Color NormalValueColor = Hex(0xE9E9FF);

std::string VisualStatModifier::ToString() const {
  return GetIconCode(statName) + " " + Paint(ToStringStatValue(value), valueColor) + " " +
         Paint(Localize(ToStringCached(statName)), GetColor(statName));
}

engine::Color GetValueColor(const StatModifier& modifier) {
  return IsGoodRoll(modifier) ? orangeColor : defaultColor;
}

engine::Color GetValueColor(const StatModifier& modifier, bool highlightMax) {
  // A good roll takes precedence, and the increased mark then only selects the shade. Without
  // highlightMax, even the best roll gets the default color or, if increased, blue.
  if (highlightMax && IsGoodRoll(modifier)) {
    return modifier.increased ? lightBlueColor : orangeColor;
  }
  return modifier.increased ? blueColor : defaultColor;
}

std::string GetValueString(const StatModifier& modifier) {
  // A flat modifier of a percentage stat falls through to the format with a percent sign, like the
  // other types.
  if (modifier.ModifierType == Flat && !IsPersantage(modifier.name)) {
    return NumberToStringWithSpacesAndSign(modifier.Value);
  }
  return Format("{0:+0.0;-#.0}%", modifier.Value);
}

std::string ToString(const StatModifier& modifier, bool showIcon, bool highlightMax, bool paint) {
  std::string text;
  // A sentence is returned as it is: showIcon, highlightMax and paint have no effect on it.
  if (CustomToString({modifier.name, modifier.Value, modifier.ModifierType}, text)) return text;
  std::string name = Localize(ToStringCached(modifier.name));
  std::string value = GetValueString(modifier);
  if (showIcon) value = WithIcon(modifier.name, value);
  if (!paint) return value + " " + name;
  return Paint(value, GetValueColor(modifier, highlightMax)) + " " +
         ColorString(name, GetColor(modifier.name));
}

VisualStatModifier GetVisualStatModifier(const StatModifier& modifier) {
  return {modifier.name, modifier.Value, GetValueColor(modifier)};
}

std::string GetValueText(const StatLine& line) {
  bool decimals = HasDecimals(line.value);
  // The second section of the format, for negative values, has no minus. The wording or the
  // localization key tells the direction instead, so -25 is shown as 25%.
  if (line.kind == Multiplier) return Format(decimals ? "{0:0.0;#.0}%" : "{0:0;#}%", line.value);
  if (line.kind == ItemPercent) return Format("{0:0;#}%", line.value);
  bool sign = RequireSign(line.name);
  // Works on the absolute value and puts the sign in front afterwards. Percentage stats skip this
  // branch even if the line is flat.
  if (line.kind != Percent && !IsPersantage(line.name)) {
    const float size = std::abs(line.value);
    // Show a small value with decimals, or it would be rounded to 0.
    const std::string value =
        size > 0 && size < 0.5f ? ToStringStatValue(size) : NumberToStringWithSpaces(size);
    if (!sign) return value;
    return (line.value > 0 ? "+" : "-") + value;
  }
  if (decimals) return Format(sign ? "{0:+0.0;-#.0}%" : "{0:0.0;#.0}%", line.value);
  return Format(sign ? "{0:+0;-#}%" : "{0:0;#}%", line.value);
}

std::string GenerateLocalizationKey(const StatLine& line) {
  std::string key = ToStringCached(line.name);
  // Haste with a Multiplier of 10 gives HastePosMultipMod, and with an ItemPercent of -5
  // HasteNegIPerMod. Flat and Percent share HasteMod, since their value text already shows the
  // difference.
  if (line.kind == Multiplier || line.kind == ItemPercent) {
    key += line.value < 0 ? "Neg" : "Pos";
    key += line.kind == Multiplier ? "Multip" : "IPer";
  }
  return key + "Mod";
}

std::string ToString(const StatLine& line, bool showIcon, bool color,
                     const engine::Color& globalColor, const engine::Color& valueColor) {
  std::string value = GetValueText(line);
  // The value is painted before it enters the pattern, so its color tag ends up inside the one for
  // the whole line.
  if (color) value = Paint(value, valueColor);
  std::string pattern;
  // Only the fallback has its name filled in here. A translation found by the key must already
  // contain the stat's name and needs just the {value} placeholder.
  if (!TryLocalize(GenerateLocalizationKey(line), pattern)) {
    pattern = Replace(GetGeneralLocalization(line), "{name}", Localize(ToStringCached(line.name)));
  }
  std::string text = Replace(pattern, "{value}", value);
  if (color) text = Paint(text, globalColor);
  return showIcon ? WithIcon(line.name, text) : text;
}

bool CustomToString(const StatLine& line, std::string& text) {
  constexpr const char* white = "<color=white>{0:F1}%</color>";
  if (line.kind == Multiplier) {
    // The direction is part of the key, so the value loses its sign: Haste with -20 looks up
    // DecreasedHaste and inserts 20.0%.
    std::string key = (line.value > 0 ? "Increased" : "Decreased") + ToStringCached(line.name);
    std::string value = Format(white, std::abs(line.value));
    text = WithIcon(line.name, Replace(Localize(key), "{value}", value));
    return true;
  }
  // This value is a fraction, unlike the percentages above: 0.15 is shown as 15.0%.
  if (line.name == StatName::AdditionalBerserkerDamageDealt && line.kind == Flat) {
    text = Replace(Localize("IncreasedBerserkerDamageDealt"), "{value}",
                   Format(white, line.value * 100));
    return true;
  }
  text.clear();
  return false;
}

float GetScore(const StatModifier& modifier) {
  switch (modifier.ModifierType) {
    case Flat:
      return GetScore(modifier.name) * modifier.Value;
    case Percent:
    case Multiplier:
      // The stat doesn't matter here: 10 percent of any stat scores 170. Only flat modifiers use
      // the weight from the stat table.
      return 17 * modifier.Value;
    case ItemPercent:
      return 6 * modifier.Value;
    default:
      return 0;
  }
}

int GetScore(const std::vector<StatModifier>& modifiers) {
  float score = 0;
  for (const StatModifier& modifier : modifiers) score += GetScore(modifier);
  // Converts once, after adding, so that fractions of small scores still add up.
  return ToInt(score);
}

void Sort(std::vector<StatModifier>& modifiers) {
  // Unlisted stats share one order number; the stable sort keeps them in the order in which they
  // came.
  std::ranges::stable_sort(modifiers, {},
                           [](const StatModifier& modifier) { return GetOrder(modifier.name); });
}

float GetBaseGearScore(const StatLine& line, EquipmentTypeEnum equipment) {
  switch (line.kind) {
    case Flat:
      return GetScore(line.name) * line.value;
    case Percent:
      return GetPercentScore(line.name) * line.value;
    case ItemPercent: {
      bool buffed =
          std::ranges::find(buffedEquipmentTypes, equipment) != buffedEquipmentTypes.end();
      // An ItemPercent of 10 scores 3 on a sword, but 2 on a type that isn't in the list.
      return 0.2f * line.value * (buffed ? 1.5f : 1);
    }
    default:
      return 0;
  }
}

float GetGearScore(const StatLine& line, EquipmentTypeEnum equipment, int level) {
  float score = GetBaseGearScore(line, equipment);
  // Multiply the score by the growth with the item's level, unless the value already includes this
  // growth, as most flat values do.
  bool grows = line.kind == Flat && !IsLevelIndependent(line.name);
  return grows ? score : score * LevelStat(level);
}

}  // namespace game
