// Builds lines for the descriptions of skills: a translated name, and its value in a brighter
// colour.
#pragma once

#include <string>

#include "game/characters/damage/DamageType.h"

namespace game {

std::string GetValueString(const std::string& key, const std::string& value);
// Shows the value without decimals.
std::string GetValueString(const std::string& key, float value);
// For example "Cooldown: 1.50 sec".
std::string GetDurationString(const std::string& key, float seconds);
std::string GetDamageTypeString(DamageType type);
std::string GetDistanceString(float distance);
// Colors the text: grey if the rank isn't reached yet, otherwise in the color of the rank's rarity.
std::string ColorRank(const std::string& text, int rank, int reachedRank);

}  // namespace game
