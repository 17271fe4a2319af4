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

// The name as text, which is also the key of its translation.
const std::string& ToStringCached(StatName name);

const StatDefaultValues& GetDefaultValues(StatName name);
float GetDefaultBaseValue(StatName name);

bool IsAttribute(StatName name);
// The names that a modifier of this one really changes; empty unless it stands for several.
std::span<const StatName> CombinedParts(StatName name);
bool Contains(StatName name, StatName other);

// What one point is worth when items are compared, and one per cent of it.
float GetScore(StatName name);
float GetPercentScore(StatName name);
bool IsPersantage(StatName name);
// Keeps its value when the level grows.
bool IsLevelIndependent(StatName name);
// Shown with a plus or minus.
bool RequireSign(StatName name);

bool HasIconCode(StatName name);
// The tag that shows the icon in a text; that of damage when the name has none.
std::string GetIconCode(StatName name);
engine::Color GetColor(StatName name);
// Ascending order is that of the lists players see, from the last name to the first; names that
// have no place there come before all others.
int GetOrder(StatName name);

}  // namespace game
