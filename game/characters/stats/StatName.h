#pragma once

#include <span>
#include <string>

#include "engine/content/Enum.h"
#include "engine/object/Color.h"
#include "game/characters/stats/StatDefaultValues.h"

namespace game {

enum class StatName : int {
#define STAT(Name, Number, ...) Name = Number,
#include "game/characters/stats/StatTable.inc"
#undef STAT
};
const engine::EnumNames<StatName>& EnumNamesOf(StatName);

// The name as text, which is also the localization key.
const std::string& ToStringCached(StatName name);

const StatDefaultValues& GetDefaultValues(StatName name);
float GetDefaultBaseValue(StatName name);

bool IsAttribute(StatName name);
// Some names stand for several stats: a modifier of Damage changes MinDamage and MaxDamage. Returns
// these stats, or nothing if the name stands only for itself.
std::span<const StatName> CombinedParts(StatName name);
bool Contains(StatName name, StatName other);

// What a stat is worth when items are compared: GetScore is for one point of the stat,
// GetPercentScore for one percent.
float GetScore(StatName name);
float GetPercentScore(StatName name);
bool IsPersantage(StatName name);
// Whether an item's value of this stat stays the same when the level of the item grows.
bool IsLevelIndependent(StatName name);
// Whether texts show the value with a plus or minus sign.
bool RequireSign(StatName name);

bool HasIconCode(StatName name);
// The tag that shows the stat's icon in a text. Stats without an icon get the icon of Damage.
std::string GetIconCode(StatName name);
engine::Color GetColor(StatName name);
// The position of the stat in the lists that players see. The first stat of a list has the highest
// number. Stats that these lists don't contain have the lowest.
int GetOrder(StatName name);

}  // namespace game
